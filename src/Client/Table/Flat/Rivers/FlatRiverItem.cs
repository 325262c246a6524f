namespace Lumora.Client.Table;

/// <summary>A discard on the flat table: a picture whose look depends on its place in the river.</summary>
public abstract class FlatRiverItem(SceneObject picture, Bean_Card_RiverCardInfo info) : BaseRiverItem(info)
{
    readonly Image frame = picture.Transform.Child(0).Object.GetComponent<Image>()!,
        tile = picture.Transform.Child(1).Object.GetComponent<Image>()!;

    public override SceneObject Object => picture;

    /// <summary>The look of its place.</summary>
    public abstract string skinName { get; }

    public override void SetSelect(bool value) => frame.Colour = tile.Colour = value ? TileLook.Highlight : Colour.White;

    public override void Refresh()
    {
        var look = "Prefabs/Card/RiverCard/" + skinName;
        (frame.Sprite, tile.Sprite) = (TileLook.Body(look), TileLook.Face(look, CardInfo.Cid));
    }

    protected override void Release() => picture.DestroyNow();
}
