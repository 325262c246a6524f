namespace Lumora.Client.Economy;

// The lobby's carnival icon, and opening the entrance once the server has sent what it shows.
public sealed partial class CarnivalMgr
{
    /// <summary>Stored key: "1" once somebody has opened the entrance on this device.</summary>
    public const string VisitedKey = "OpenCarnivalEntranceWindow";

    /// <summary>The player has pressed the icon; the entrance waits for fresh records.</summary>
    Press? entrancePress;

    static CarnivalEntranceWindow? Entrance => App.WindowManager.GetWindow<CarnivalEntranceWindow>(WindowConst.CarnivalEntranceWindow);

    bool IsEntering => entrancePress is { IsCurrent: true };

    /// <summary>From the draw until the player's prize is claimed, and on a device where nobody has opened the carnival yet.</summary>
    public bool showCarnivalIconRed =>
        GameUtils.GetLocalStorage(VisitedKey) != "1"
        || carnivalInfo is { hasNews: true }
        || CurrentRecord is { IsClaimable: true }
        || HasClaimablePrize;

    public void UpdateCarnivalRed() => App.MessageCenter.Dispatch(EventConst.ShowCarnivalIconRedPoint);

    /// <summary>The entrance needs a current period and the player's own result.</summary>
    public bool NeedPullInfo() => exchangeInfo == null || !IsCarnivalTimeVaild();

    public void OpenCarnivalEntranceWindow()
    {
        if (!NeedPullInfo())
        {
            OpenCanivalEntranceWithInfo();
            return;
        }
        GameUtils.ShowRequstMask();
        entrancePress = new();
        if (!IsCarnivalTimeVaild())
            MahjongHttpCmd.GetCarnivalInfo();
        if (exchangeInfo == null)
            MahjongHttpCmd.CarnivalExchangeInfo("");
    }

    public void OpenCanivalEntranceWithInfo() => App.WindowManager.Open(WindowConst.CarnivalEntranceWindow, carnivalInfo, exchangeInfo);

    /// <summary>Opens the entrance if the player waits for it and nothing is missing any more.</summary>
    void CheckOpenEntance()
    {
        if (IsEntering && !NeedPullInfo())
            OpenCanivalEntranceWithInfo();
    }

    /// <summary>The period is over: closes the entrance, and tells a player who is in it or waits for it.</summary>
    void HandleCarnivalEmpty()
    {
        var shown = App.WindowManager.IsShow(WindowConst.CarnivalEntranceWindow);
        if (shown)
            App.WindowManager.Close(WindowConst.CarnivalEntranceWindow);
        if (shown || IsEntering)
            GameUtils.ToastTips("本期活动已结束，请期待下一期的活动");
        entrancePress = null;
    }
}
