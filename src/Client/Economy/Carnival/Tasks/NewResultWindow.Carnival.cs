namespace Lumora.Client.TableUi;

// The entry to the carnival's tasks, and their window after a round that finished one.
public sealed partial class NewResultWindow
{
    CarnivalTaskIcon? carnivalTaskIcon;

    /// <summary>For the task window's button.</summary>
    public void PlayOnForCarnivalTask() => OnNextRound();

    /// <summary>Call once for each opening, after the round has been read.</summary>
    void OpenCarnivalTask()
    {
        if (GameUtils.GetHomeType() != HomeType.GoldGame)
            return;
        var icon = carnivalTaskIcon ??= Templates.Instantiate<CarnivalTaskIcon>("carnival/result-icon", Transform.Find("Group"));
        // When cards may be offered, the entry appears together with that offer.
        var offersCards = category != (int)GameType.TYPE_CRAZYMJ_BUXIPAI && !GameUtils.IsHongZhongXueLiuType(category);
        icon.SetHasIcon(!offersCards);
        if (offersCards)
            ConfigCenter.Instance.GetConfigByName(ConfigConst.ItemConfig, _ => icon.SetHasIcon(true));
        InvokeLater(icon.ShowTips, OfferDelay);
    }

    protected override bool OpenNews()
    {
        var tasks = CarnivalTaskMgr.Instance;
        if (!tasks.popTaskInResultWindow)
            return false;
        tasks.OpenTaskWindow(true, tasks.popScene);
        return true;
    }
}
