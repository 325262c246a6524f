namespace Lumora.Client.Table;

/// <summary>A frame animation that flips sprites.</summary>
public sealed class FrameAnimation : FlipBook
{
    public string[] spriteList = [];

    /// <summary>Takes the frames from <see cref="spriteDetailList"/>, where each has a position of its own.</summary>
    public bool useDetail;

    [SetByCode]
    public SpriteDetailInfo[] spriteDetailList = [];

    protected override int spriteCount => useDetail ? spriteDetailList.Length : spriteList.Length;

    protected override void Show(Image image, int frame)
    {
        image.Sprite = useDetail ? spriteDetailList[frame].sprite : spriteList[frame];
        image.SetNativeSize();
    }

    protected override void Place(Transform picture)
    {
        if (!useDetail)
            base.Place(picture);
        else if (index < spriteDetailList.Length)
            picture.LocalPosition = spriteDetailList[index].position;
    }
}
