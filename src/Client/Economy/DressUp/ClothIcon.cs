namespace Lumora.Client.Economy;

/// <summary>An item's picture from the server, which fills its place. A frame is shown whole round a portrait, as it is worn.</summary>
public sealed class ClothIcon : Component
{
    const float Corner = 9;

    public AsyncImage picture = null!;
    public SceneObject portrait = null!;

    public void Show(ClothData item)
    {
        portrait.SetActive(item.type == ClothType.Frame);
        Fit(picture, item.type);
        if (picture.CheckSameUrl(item.icon))
            return;
        picture.ClearPicture();
        picture.SetAsyncUrl(item.icon);
    }

    /// <summary>Lets a photograph fill the image; a frame or a bubble must stay whole.</summary>
    public static void Fit(Image picture, ClothType type) =>
        (picture.Fitting, picture.Radius) = type is ClothType.Frame or ClothType.Bubble ? (Fitting.Inside, 0) : (Fitting.Cover, Corner);
}
