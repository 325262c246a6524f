namespace Lumora.Client.Table;

/// <summary>A discard of the left seat; every two lines share a look.</summary>
public class LeftRiverItem(SceneObject picture, Bean_Card_RiverCardInfo info, int line) : FlatRiverItem(picture, info)
{
    protected override string Skin => GetSkinPreName() + (line / 2 + 1);

    protected virtual string GetSkinPreName() => "LeftRiverCardItem";
}
