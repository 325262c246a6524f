namespace Lumora.Client.Economy;

/// <summary>Shows a frame round the player's own portrait, or a bubble with a sample text; for other kinds, nothing.</summary>
public sealed class WornSample : Component
{
    public SceneObject avatar = null!;
    public AsyncImage face = null!,
        frame = null!,
        bubble = null!;
    public Text bubbleTxt = null!;

    public void Show(ClothData? item)
    {
        avatar.SetActive(item?.type == ClothType.Frame);
        bubble.Object.SetActive(item?.type == ClothType.Bubble);
        if (item is not { type: ClothType.Frame or ClothType.Bubble })
            return;
        var picture = item.type == ClothType.Frame ? frame : bubble;
        picture.ClearPicture();
        picture.SetAsyncUrl(item.icon);
        face.SetAsyncUrl(PlayerInfoMgr.Instance.loginData?.userInfo.avatarUrl ?? "");
        bubbleTxt.Value = "大家好";
        bubbleTxt.Colour = App.DisplayUtils.GetColor(item.exData.Text("fontColor", "#39485A"));
    }
}
