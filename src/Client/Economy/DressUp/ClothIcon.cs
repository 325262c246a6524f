namespace Lumora.Client.Economy;

/// <summary>An item's picture from the server. A frame is shown round a portrait, as it is worn.</summary>
public sealed class ClothIcon : Component
{
    public AsyncImage picture = null!;
    public SceneObject portrait = null!;

    public void Show(ClothData item)
    {
        portrait.SetActive(item.type == ClothType.Frame);
        if (picture.CheckSameUrl(item.icon))
            return;
        picture.ClearPicture();
        picture.SetAsyncUrl(item.icon);
    }
}
