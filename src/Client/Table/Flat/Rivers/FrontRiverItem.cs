namespace Lumora.Client.Table;

/// <summary>A discard of the local seat on the flat table, in the perspective of its column.</summary>
public sealed class FrontRiverItem(SceneObject picture, Bean_Card_RiverCardInfo info, int skinIndex) : FlatRiverItem(picture, info)
{
    static readonly string[] looks = "v5 v4 v4 v3 v3 v2 v2 v1 1 2 2 3 3 4 4 5".Split(' ');

    public override string skinName => "FrontRiverCardItem" + looks[skinIndex];
}
