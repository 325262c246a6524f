using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Lets the player choose among several ways to make a chow or a kong.</summary>
public sealed class CardsSelectView : BaseBehaviour
{
    const float RunBase = 411,
        KongBase = 356,
        Between = 30,
        ClassicShift = 50;

    public Template groupTemplate = null!;

    readonly List<SelectGroup> groups = [];

    /// <summary>The classic panel's cancel button stands further right, and the choices follow it.</summary>
    protected override void OnStart()
    {
        if (ActionSelectViewOld.IsChosen && GameUtils.GetHomeType() != HomeType.REPLAY)
            SetRectTransformPosOffset(new(ClassicShift, 0));
    }

    public void ShowActionCards(IReadOnlyList<Bean_Desk_SelectCardInfo>? info, Bean_Card_RiverCardInfo? targetCard)
    {
        foreach (var group in groups)
            group.Object.SetActive(false);
        if (info == null)
            return;
        var n = 0;
        foreach (var choice in info.OrderByDescending(choice => choice.SidList.Select(tile => tile.Cid).DefaultIfEmpty().Max()))
        {
            if (n == groups.Count)
            {
                groups.Add(groupTemplate.Instantiate<SelectGroup>(Transform));
                groups[n].Object.Name = $"Grp{n + 1}";
            }
            var width = groups[n].Show(choice, targetCard);
            App.DisplayUtils.SetLocalPosX(groups[n].Transform, (groups[n].IsKong ? KongBase : RunBase) - (width + Between) * ++n);
        }
    }

    internal void Choose(Bean_Desk_SelectCardInfo choice)
    {
        // A kong is identified by one tile.
        MahjongSocketCmd.DoLicenceAction(choice.SidList.Select(tile => tile.Sid).Take(choice.SidList.Count == 4 ? 1 : int.MaxValue));
        Object.SetActive(false);
        View?.HideActionSelectPanel();
    }
}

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
