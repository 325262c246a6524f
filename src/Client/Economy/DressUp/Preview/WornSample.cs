namespace Lumora.Client.Economy;

/// <summary>Shows a frame round the player's own portrait, or a bubble with a sample text; for other kinds, nothing.</summary>
public sealed class WornSample : Component
{
    public SceneObject avatar = null!;
    public AsyncImage face = null!,
        frame = null!;
    public ChatBubbleNode bubble = null!;

    public void Show(ClothData? item)
    {
        avatar.SetActive(item?.type == ClothType.Frame);
        bubble.Object.SetActive(item?.type == ClothType.Bubble);
        if (item?.type == ClothType.Bubble)
            bubble.ShowTxt(Direction.Unknown, item, "大家好", 0, false);
        if (item?.type != ClothType.Frame)
            return;
        frame.ClearPicture();
        frame.SetAsyncUrl(item.icon);
        face.SetAsyncUrl(PlayerInfoMgr.Instance.loginData.userInfo.avatarUrl);
    }
}
