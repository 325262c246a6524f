namespace Lumora.Client.Table;

/// <summary>A discard of the right seat on the flat table.</summary>
public sealed class RightRiverItem(SceneObject picture, Bean_Card_RiverCardInfo info, int line) : LeftRiverItem(picture, info, line)
{
    protected override string GetSkinPreName() => "RightRiverCardItem";
}
