using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The rules button, the pattern-list buttons, and the tips that point to them.</summary>
public sealed class TableRules : OverlayElement
{
    const float RuleGuideTime = 4,
        FanCombGuideTime = 8,
        FanBubbleTime = 3,
        AnimationTipTime = 5;

    /// <summary>Keeps a tip until the player has opened the rules.</summary>
    const float UntilOpened = -1;

    /// <summary>Stored as "1" once the guide to combined patterns has been seen.</summary>
    const string FanCombTipKey = "fanCombGameRuleTips";

    public SceneObject ruleBtn = null!,
        roundGuideImage = null!,
        YakuAniBubbleObj = null!,
        czmjFanBtn = null!,
        czmjFanBubble = null!,
        czmjBXPFanBtn = null!,
        czmjBXPFanBubble = null!;

    /// <summary>Tells once that the room adds up several patterns of one hand. It stands beside the wild tiles.</summary>
    public SceneObject FanCombGuideImage = null!;

    bool isIgnoreRuleTips;

    public override void Open()
    {
        ruleBtn.SetActive(IsFriendRoom);
        ShowFanButtons();
        if (IsReplay)
            HideGuides();
        else if (Model?.homeInfo is { Status: (int)HomeStatus.Uninit })
            ShowRuleGuideEffect(UntilOpened, false);
    }

    /// <summary>Points a friend room's players to its rules.</summary>
    /// <param name="time"><see cref="UntilOpened"/>, or anything else for a few seconds.</param>
    /// <param name="isIgnore">This is the last time that the tip is offered.</param>
    public void ShowRuleGuideEffect(float time, bool isIgnore)
    {
        if (isIgnoreRuleTips)
            return;
        isIgnoreRuleTips = isIgnore;
        // The view is reopened whenever a player joins; a guide that stands there must survive that.
        if (!IsFriendRoom || Overlay.notices.Has(FanCombGuideImage) || time == UntilOpened && Overlay.notices.Has(roundGuideImage))
            return;
        if (GameUtils.GetLocalStorage(FanCombTipKey) != "1" && Json.Parse(Model?.homeInfo?.HomeConfig).Bool("fanComb"))
            ShowFanCombTip();
        else if (time == UntilOpened)
            Announce(roundGuideImage, TableNotices.Endless, NoticeRank.Background);
        else
            Announce(roundGuideImage, RuleGuideTime);
    }

    public void ShowFanCombTip() =>
        Announce(FanCombGuideImage, FanCombGuideTime, seen: () => GameUtils.SetLocalStorage(FanCombTipKey, "1"));

    /// <summary>The player has pressed it.</summary>
    public void HideFanCombTip() => Overlay.notices.Dismiss(FanCombGuideImage);

    public void HideGuides()
    {
        Overlay.notices.Withdraw(roundGuideImage);
        Overlay.notices.Withdraw(FanCombGuideImage);
    }

    public void ShowYakuBubbleAniIfNeed()
    {
        if (GameUtils.IsCrazyMj() && !App.LocalStorage.GetBool(LocalStorageKey.IsYakuAniHasShow))
            Announce(YakuAniBubbleObj, AnimationTipTime, seen: () => App.LocalStorage.SetBool(LocalStorageKey.IsYakuAniHasShow, true));
    }

    public void UpdateCzmjFanBubble()
    {
        if (GameUtils.IsCrazyMj())
            ShowOnce(czmjFanBubble, "CzmjFanBubble");
    }

    public void UpdateCzmjBXPFanBubble() => ShowOnce(czmjBXPFanBubble, "CzmjBXPFanBubble");

    void ShowOnce(SceneObject bubble, string key)
    {
        if (GameUtils.GetLocalStorage(key) == "")
            Announce(bubble, FanBubbleTime, seen: () => GameUtils.SetLocalStorage(key, "1"));
    }

    void ShowFanButtons()
    {
        var noShuffle = Model?.homeInfo?.Category == (int)GameType.TYPE_CRAZYMJ_BUXIPAI;
        czmjFanBtn.SetActive(GameUtils.IsCrazyMj() && !noShuffle);
        czmjBXPFanBtn.SetActive(noShuffle && Model?.handCardMap != null);
        Overlay.notices.Withdraw(czmjFanBubble);
        Overlay.notices.Withdraw(czmjBXPFanBubble);
    }

    /// <summary>The overlay is hidden before each round; the no-shuffle pattern list comes back with the next deal.</summary>
    protected override void OnDisable()
    {
        if (czmjBXPFanBtn.IsAlive())
            czmjBXPFanBtn.SetActive(false);
    }

    void OnCzmjFan()
    {
        Overlay.notices.Dismiss(czmjFanBubble);
        App.WindowManager.Open(WindowConst.CzmjFanWindow);
    }

    void OnCzmjBXPFan()
    {
        Overlay.notices.Dismiss(czmjBXPFanBubble);
        App.WindowManager.Open(WindowConst.CzmjBXPFanWindow);
    }

    void OnShowRule()
    {
        GameUIView.TouchItem();
        Statistic.RulesAtTable();
        isIgnoreRuleTips = true;
        object?[] place = Overlay.notices.Has(FanCombGuideImage) ? [GameLiuShuiWindow.AtPatterns] : [];
        HideFanCombTip();
        HideGuides();
        // A guest has never opened the form, so its configurations may still have to be loaded.
        GameUtils.GetRuleConfig(() =>
        {
            // The last match's rules can still be read when its room is gone.
            if (GameLiuShuiOldWindow.GetHomeInfo() is not { } room)
                return;
            if (room.Category == (int)GameType.TypeZhuoJi)
                App.WindowManager.Open(WindowConst.FriendRule);
            else if (room.HomeType == (int)HomeType.FriendGame)
                App.WindowManager.Open(WindowConst.GameLiuShui, place);
            else
                App.WindowManager.Open(WindowConst.GameLiuShuiOld2);
        });
    }
}
