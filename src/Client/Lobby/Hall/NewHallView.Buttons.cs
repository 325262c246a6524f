using System.Collections;

namespace Lumora.Client.Lobby;

/// <summary>Handlers of the top bar, the bottom row and the side icons.</summary>
public sealed partial class NewHallView
{
    public SceneObject ShopBtn = null!,
        WelfareCenterBtn = null!,
        NoticeBtn = null!,
        SkinBtn = null!,
        RecordBtn = null!,
        MoreBtn = null!,
        RuleBtn = null!,
        moreGroup = null!,
        ShareBtn = null!,
        FeedbackBtn = null!,
        FeedbackBtn1 = null!,
        qdGuide = null!,
        GuideFriendMash = null!,
        NewSkinBtn = null!;

    /// <summary>The bubble beside the "more" button was opened, which takes its feedback entry away for good.</summary>
    bool moreOpened;

    void OnShop()
    {
        GameUtils.OpenShop(ShopTabIndex.Ticket);
        Statistic.ShopButton();
    }

    /// <param name="type">The currency, numbered as for <see cref="GameUtils.OpenShop(int, int)"/>.</param>
    void OnClickCurrency(int type)
    {
        if (type is < 0 or > 3)
            return;
        // Diamonds are not sold; the shop only takes them.
        const int diamonds = 3;
        if (type == diamonds)
            DiamondSources.Offer();
        else
            GameUtils.OpenShop(type);
        Statistic.CurrencyInLobby(type);
    }

    void OnBag()
    {
        App.BagManager.OpenBag();
        ProtectMgr.Instance.GetRoundCardNum(null); // the bag shows these cards too
    }

    void OnNotice()
    {
        App.NoticeManager.OpenNoticeWindow(RedVO);
        Statistic.NoticesButton();
    }

    void OnShare()
    {
        Statistic.ShareInLobby();
        ShareUtils.ShareGame();
    }

    void OnRule()
    {
        App.WindowManager.Open(WindowConst.GameRuleWindow);
        Statistic.RulesShown(Statistic.RulesButton.Lobby, GameType.Type100);
        Statistic.RulesInLobby();
    }

    void OnFeedBack()
    {
        if (GameUtils.HasCustomService)
            GameUtils.CustomService();
        else
            FeedBackMgr.Instance.CheckShowFeedback(true);
        Statistic.FeedbackButton();
    }

    void OnWelfareCenter()
    {
        Statistic.WelfareInLobby();
        App.WindowManager.Open(WindowConst.WelfareCenterWindow);
    }

    /// <summary>Offers the way back to a table that is still running.</summary>
    public void OnBackHall() => GameUtils.CheckHasRoom();

    // ---- the skins ----

    void OnNewSkin()
    {
        Statistic.SkinsButton();
        NewSkinMgr.Instance.OpenWindow();
        if (IsNewSkinShowTip())
            ShowNewSkinTips(false);
    }

    public bool IsNewSkinShowTip() => SkinTips is { ActiveSelf: true };

    /// <summary>Once for each player on this machine.</summary>
    public void ShowNewSkinTips(bool isShow)
    {
        if (!isShow)
        {
            SkinTips?.SetActive(false);
            return;
        }
        var shown = $"skin_hall_tips_{GameContext.StoredId}";
        if (GameUtils.GetLocalStorage(shown) == "true")
            return;
        SkinTips?.SetActive(true);
        StartRoutine(HideWhenSeen());

        IEnumerator HideWhenSeen()
        {
            const int seconds = 5;
            // The greetings lie over the lobby first.
            yield return Countdown.Run(seconds, _ => { }, isHeld: () => App.WindowManager.ShowWindowCount() > 0);
            SkinTips?.SetActive(false);
            GameUtils.SetLocalStorage(shown, "true");
        }
    }

    SceneObject? SkinTips => NewSkinBtn.Transform.Find("Tips")?.Object;

    // ---- the sign-in guide ----

    /// <summary>Dims the lobby and tells the player about the daily sign-in; a press closes it.</summary>
    public void UpdateQDGuide(object? data) => ShowQDGuide(true);

    public void CloseQDGuide() => ShowQDGuide(false);

    void ShowQDGuide(bool shows)
    {
        qdGuide.SetActive(shows);
        GuideFriendMash.SetActive(shows);
    }

    // ---- the activities at the left ----

    void OnCarnival()
    {
        Statistic.CarnivalClick(Statistic.CarnivalButton.Lobby);
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.GameString,
            text =>
            {
                App.StringUtils.gameStringDic = Json.Parse(text)
                    .Items("data")
                    .OfType<JsonObject>()
                    .GroupBy(row => row.Text("id"))
                    .ToDictionary(rows => rows.Key, rows => rows.Last().Text("value"));
                CarnivalMgr.Instance.OpenCarnivalEntranceWindow();
            }
        );
    }

    void OnOpenFreeGold() => App.FreeGoldMgr.OpenFreeGoldView(GameUtils.IsBeanType(QuickStartNewMgr.Instance.GetQuickTypeByDefault()));

    void OnOnlineReward()
    {
        Statistic.OnlineRewardInLobby();
        TimedOnlineRewardMgr.Instance.OpenRewardWindow();
    }

    void OnNoviceWelfare()
    {
        // The icon shows only once the week is known; the answer brings it up to date.
        App.PopWindowManager.OpenNow(PopWindowType.NoviceWelfareWindow);
        MahjongHttpCmd.GetNewUserAwardInfo();
    }

    // ---- the row at the bottom ----

    void ResetDownBtnPos()
    {
        HandleMore();
        HideMore();
    }

    public void HideMore() => moreGroup.SetActive(false);

    /// <summary>Shows "more" only when it holds both share and feedback; otherwise feedback stands alone.</summary>
    void HandleMore()
    {
        var both = ShareBtn.ActiveSelf && (FeedbackBtn.ActiveSelf || moreOpened);
        MoreBtn.SetActive(both);
        FeedbackBtn1.SetActive(!both);
    }

    /// <summary>Toggles the bubble beside the "more" button. It offers sharing only.</summary>
    void OnMore()
    {
        moreOpened = true;
        moreGroup.SetActive(!moreGroup.ActiveSelf);
        FeedbackBtn.SetActive(false);
    }
}
