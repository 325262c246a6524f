namespace Lumora.Client.Table;

/// <summary>A discard of the left seat on the flat table; every two lines share a look, and a second layer has the last one.</summary>
public class LeftRiverItem(SceneObject picture, Bean_Card_RiverCardInfo info, int line) : FlatRiverItem(picture, info)
{
    public override string skinName => GetSkinPreName() + Math.Min(line / 2 + 1, 3);

    protected virtual string GetSkinPreName() => "LeftRiverCardItem";
}
