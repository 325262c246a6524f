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
        var fills = item.type is not (ClothType.Frame or ClothType.Bubble);
        (picture.Fitting, picture.Radius) = fills ? (Fitting.Cover, Corner) : (Fitting.Inside, 0);
        if (picture.CheckSameUrl(item.icon))
            return;
        picture.ClearPicture();
        picture.SetAsyncUrl(item.icon);
    }
}
