namespace Lumora.Client.Table;

/// <summary>A discard on the flat table: a picture whose look depends on its place in the river.</summary>
public abstract class FlatRiverItem(SceneObject picture, Bean_Card_RiverCardInfo info) : BaseRiverItem(info)
{
    readonly Image frame = picture.Transform.Child(0).Object.GetComponent<Image>()!,
        tile = picture.Transform.Child(1).Object.GetComponent<Image>()!;

    public override SceneObject Object => picture;
    public string skinName { get; private set; } = "";

    protected abstract string Skin { get; }

    public override void SetSelect(bool value) => frame.Colour = tile.Colour = value ? TileLook.Highlight : Colour.White;

    public override void Refresh()
    {
        SetSkinName(Skin);
        tile.Sprite = ShowCardItem.FaceOf(CardInfo.Cid);
    }

    protected override void Release() => picture.DestroyNow();

    void SetSkinName(string name)
    {
        if (name == skinName)
            return;
        skinName = name;
        TileLook.Apply(picture.Transform, "Prefabs/Card/RiverCard/" + name);
    }
}
