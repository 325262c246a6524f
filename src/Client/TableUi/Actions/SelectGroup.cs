/*
 * Draws one choice of a chow or a kong and hands a tap on it to the CardsSelectView above it. Show
 * has to run first: it stores the choice that the tap passes on, sets IsKong and returns the
 * width, and the view needs both of these to place the group.
 */
namespace Lumora.Client.TableUi;

/// <summary>One option: a chow's tiles including the claimed one, or a single tile for a kong.</summary>
public sealed class SelectGroup : BaseBehaviour
{
    const float Pitch = 90,
        Margin = 40;

    public Transform GrpBg = null!;
    public ShowCardItem[] tiles = null!;
    public SceneObject claimedMark = null!;

    Bean_Desk_SelectCardInfo? choice;

    public bool IsKong { get; private set; }

    /// <returns>How wide it is.</returns>
    public float Show(Bean_Desk_SelectCardInfo choice, Bean_Card_RiverCardInfo? claimed)
    {
        this.choice = choice;
        Object.SetActive(true);
        var cids = choice.SidList.Select(tile => tile.Cid).ToList();
        // A choice of two tiles lacks the claimed one, so it is added here, and the sort then
        // moves it to its place in the run.
        if (claimed != null && cids.Count == 2)
            cids.Add(claimed.Cid);
        cids.Sort();
        IsKong = cids.Count is 1 or 4;
        var count = IsKong ? 1 : Math.Min(cids.Count, tiles.Length);
        var scale = tiles[0].Transform.LocalScale.X;
        for (var i = 0; i < tiles.Length; i++)
        {
            tiles[i].Object.SetActive(i < count);
            if (i >= count)
                continue;
            tiles[i].SetCardInfo(new() { Cid = cids[i] });
            // Centres the row on zero: at scale 1, three tiles stand at -90, 0 and 90, and the
            // returned width is 310.
            App.DisplayUtils.SetLocalPosX(tiles[i].Transform, scale * (i - (count - 1) / 2f) * Pitch);
        }
        var marked = claimed == null || IsKong ? -1 : cids.IndexOf(claimed.Cid, 0, count);
        claimedMark.SetActive(marked >= 0);
        if (marked >= 0)
            App.DisplayUtils.SetLocalPosX(claimedMark.Transform, tiles[marked].Transform.LocalPosition.X);
        return Transform.Width = GrpBg.Width = scale * count * Pitch + Margin;
    }

    void OnBtnGroupClick()
    {
        if (choice != null)
            Object.GetComponentInParents<CardsSelectView>()?.Choose(choice);
    }
}
