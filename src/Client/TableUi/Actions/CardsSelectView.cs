using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Lets the player choose among several ways to make a chow or a kong.</summary>
public sealed class CardsSelectView : BaseBehaviour
{
    /// <summary>From where the choices are laid out to the left, for a chow and for a kong.</summary>
    const float RunBase = 411,
        KongBase = 356;
    const float Between = 30,
        ClassicShift = 50;

    public Template groupTemplate = null!;

    readonly List<SelectGroup> groups = [];

    /// <summary>The classic panel's cancel button stands further right, and the choices follow it.</summary>
    protected override void OnStart()
    {
        if (ActionSelectViewOld.IsChosen && !IsReplay)
            SetRectTransformPosOffset(new(ClassicShift, 0));
    }

    public void ShowActionCards(IReadOnlyList<Bean_Desk_SelectCardInfo>? info, Bean_Card_RiverCardInfo? targetCard)
    {
        foreach (var group in groups)
            group.Object.SetActive(false);
        if (info == null)
            return;
        var highestFirst = info.OrderByDescending(choice => choice.SidList.Select(tile => tile.Cid).DefaultIfEmpty().Max());
        foreach (var (i, choice) in highestFirst.Index())
        {
            if (i == groups.Count)
            {
                groups.Add(groupTemplate.Instantiate<SelectGroup>(Transform));
                groups[i].Object.Name = $"Grp{i + 1}";
            }
            var width = groups[i].Show(choice, targetCard);
            App.DisplayUtils.SetLocalPosX(groups[i].Transform, (groups[i].IsKong ? KongBase : RunBase) - (width + Between) * (i + 1));
        }
    }

    internal void Choose(Bean_Desk_SelectCardInfo choice)
    {
        var sids = choice.SidList.Select(tile => tile.Sid);
        MahjongSocketCmd.DoLicenceAction(choice.SidList.Count == 4 ? sids.Take(1) : sids); // one tile names a kong
        Object.SetActive(false);
        View?.HideActionSelectPanel();
    }
}
