namespace Lumora.Client.Table;

/// <summary>Copies the sprite of an animated picture into another picture in every frame.</summary>
[CalledByPatches]
public sealed class NewFrameAnimation : Component
{
    /// <summary>The picture that is followed.</summary>
    public Image sr = null!;
    public Image image = null!;

    protected override void OnLateFrame() => image.Sprite = sr.Sprite;
}
