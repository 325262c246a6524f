namespace Lumora.Client.Table;

/// <summary>An open tile of the local seat: in the perspective of its place on the flat table, straight in a window.</summary>
public class FrontOpenCard : BaseOpenCard
{
    static readonly string[] suffixes = "4 4 3 3 2 2 1 v1 v2 v2 v3 v3 v4 v4 v5 v5 v6 v6 v7 v7".Split(' ');

    public override void Refresh()
    {
        SetSkinName(showInResult ? "FrontOpenCard0" : "FrontOpenCard" + SuffixOfPlace(suffixes));
        base.Refresh();
    }
}
