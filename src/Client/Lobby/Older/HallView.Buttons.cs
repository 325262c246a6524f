/*
 * Serves the older lobby's bottom button row and its click handlers. PackRow runs from OnCreate
 * and closes the gaps that hidden buttons leave, while most handlers open a shop tab, a window or
 * a feature and then count the press. OnBackHall, OnEnterGold and OnSelectBarrier go through
 * SetShowState, which may have to change servers before the screen switches.
 */
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The row of buttons at the bottom, and what this lobby's buttons do.</summary>
public sealed partial class HallView
{
    const float Slot = 130;
    const int CustomerServiceId = 166;

    /// <summary>Lays out the buttons without gaps and sizes the bar behind them.</summary>
    void PackRow()
    {
        if (!GameUtils.isShareOpen())
            ShareBtn.SetActive(false);
        SceneObject[] row = [ShopBtn, RecordBtn, ShareBtn, GuideBtn, FeedBackBtn, NoticeBtn, SettingBtn];
        // Copied before any button moves, because the loop overwrites the positions that serve as
        // slots.
        Vector3[] slots = [.. row.Select(button => button.Transform.LocalPosition)];
        var used = 0;
        foreach (var button in row)
            if (button.ActiveSelf)
                button.Transform.LocalPosition = slots[used++];
        // With five of the seven buttons shown, free is 260: BgLeft moves 260 to the left, and
        // BgRight grows by 260 and moves 130 to the left. These are offsets to the current values,
        // so a second call would shift the bar again.
        var free = (slots.Length - used) * Slot;
        BgLeft.AnchoredPosition -= new Vector2(free, 0);
        BgRight.SizeDelta += new Vector2(free, 0);
        BgRight.AnchoredPosition -= new Vector2(free / 2, 0);
        // Five buttons keep four lines, one for each gap between neighbours.
        foreach (var line in SplitLine.Skip(used - 1))
            line.SetActive(false);
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.CommonActivityConfig,
            _ =>
            {
                var service = Json.Parse(
                    ConfigCenter.Instance.GetConfigByNameId(ConfigConst.CommonActivityConfig, CustomerServiceId).Text("data")
                );
                // The config can arrive after the lobby is gone. Only the exact text "false" shows
                // the button.
                if (this.IsAlive())
                    FeedBackBtn.SetActive(service.Text("closeKefu") == "false");
            }
        );
    }

    void OnShop()
    {
        GameUtils.OpenShop(ShopTabIndex.Gold);
        Statistic.ShopButton();
    }

    /// <param name="type">The currency, numbered as for <see cref="GameUtils.OpenShop(int, int)"/>.</param>
    void OnClickCurrency(int type)
    {
        // Other numbers neither open the shop nor count as a press.
        if (type is < 0 or > 2)
            return;
        GameUtils.OpenShop(type);
        Statistic.CurrencyInLobby(type);
    }

    /// <summary>Diamonds are not sold, so this leads to the premium currency.</summary>
    void OnGetDiamonds() => GameUtils.OpenShop(ShopTabIndex.Ticket);

    /// <summary>Only one channel sells coins from here.</summary>
    void OnGetCoin()
    {
        if (Android.GetChannel() == AndroidChannel.VIVO)
            GameUtils.OpenShop(ShopTabIndex.Gold);
        // Counted on every channel, even where no shop opens.
        Statistic.CoinsButton();
    }

    void OnShare()
    {
        Statistic.OlderShareButton();
        Statistic.ShareInLobby();
        ShareUtils.ShareGame();
    }

    void OnNotice()
    {
        GameUtils.OpenNoticeWindow("版本更新");
        Statistic.NoticesButton();
    }

    void OnRule()
    {
        App.WindowManager.Open(WindowConst.GameRuleWindow);
        Statistic.RulesInLobby();
    }

    void OnFeedBack()
    {
        FeedBackMgr.Instance.CheckShowFeedback(true);
        Statistic.FeedbackButton();
    }

    void OnBackHall()
    {
        if (!GameUtils.CheckHasRoom())
            SetShowState(HallShowState.Gold);
    }

    void OnEnterGold()
    {
        SetShowState(HallShowState.Gold);
        Statistic.CoinGamesButton();
    }

    void OnSelectBarrier()
    {
        SetShowState(HallShowState.Level);
        Statistic.LevelsButton();
    }

    void OnQuickStart() => OnQuickStart(null);

    /// <summary>
    /// Also the listener for HallMsg.QUICK_START_GAME. The payload is not read, so the button's
    /// overload can pass null.
    /// </summary>
    void OnQuickStart(object? payload) => QuickStartNewMgr.Instance.StartFrom(GoldEnterType.Hall, new CategoryInfo());
}
