namespace Lumora.Client.Table;

/// <summary>An open tile of the opposite seat on the flat table, in the perspective of its place in the row.</summary>
public class TopOpenCard : BaseOpenCard
{
    static readonly string[] suffixes = ["v4", "v4", "v3", "v3", "v2", "v2", "v1", "1", "2", "2", "3", "3", "4", "4", "4", "4"];

    public override void Refresh()
    {
        SetSkinName("TopOpenCard" + SuffixOfPlace(suffixes));
        base.Refresh();
    }
}
