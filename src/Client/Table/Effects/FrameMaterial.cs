namespace Lumora.Client.Table;

/// <summary>A frame animation that flips the material of its picture.</summary>
[CalledByPatches]
public sealed class FrameMaterial : FlipBook
{
    public Material[] spriteList = [];

    protected override int spriteCount => spriteList.Length;

    protected override void Show(Image image, int frame) => image.Material = spriteList[frame];
}
