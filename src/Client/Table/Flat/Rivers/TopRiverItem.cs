namespace Lumora.Client.Table;

/// <summary>A discard of the opposite seat on the flat table, in the perspective of its column.</summary>
public sealed class TopRiverItem(SceneObject picture, Bean_Card_RiverCardInfo info, int skinIndex) : FlatRiverItem(picture, info)
{
    static readonly string[] looks = "5 4 4 3 3 2 2 1 v1 v2 v2 v3 v3 v4 v4 v5".Split(' ');

    public override string skinName => "TopRiverCardItem" + looks[skinIndex];
}
