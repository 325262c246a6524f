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
