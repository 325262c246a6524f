using System.Collections;

namespace Lumora.Client.Economy;

/// <summary>The player's noble rank, and the privileges and gift of each level to page through and claim.</summary>
public sealed class GameNobleMainWindow : BaseWindow
{
    const int SortingOrder = 83;

    const string Rules = """
        1.所有渠道充值的任意金额,均会计算贵族经验
        2.历史充值均计入贵族经验
        3.退款等行为将会扣除对应贵族经验
        4.贵族特权权益最终解释权归翠岭广东麻将官方所有,活动期间如遇特殊情况或者不可抗力影响,官方有权调整或下线部分权益。
        """;

    public GameNobleMainWindowView view = null!;

    NobleFromType fromType;

    /// <summary>A new rank is still to be celebrated, by the next refresh.</summary>
    bool isLevelUpAnimationNeedDisplay;
    Routine? levelupAnimationCor;
    int curDisplayLevel = 1;

    /// <summary>The rank that the player had when he last saw it.</summary>
    int formerLevel;

    /// <summary>Button ids as reported to analytics.</summary>
    enum ButtonId
    {
        TopUp = 1,
        Claim,
        Previous,
        Next,
    }

    /// <summary>The level whose privileges and gift are shown. Setting it shows another.</summary>
    public int CurDisplayLevel
    {
        get => curDisplayLevel;
        private set
        {
            curDisplayLevel = Math.Max(1, value);
            RefreshViewData();
        }
    }

    static NobleModel Noble => NobleModel.Current;

    /// <param name="datas">Where it was opened from, and optionally whether to celebrate a new rank.</param>
    public override void Open(object?[] datas)
    {
        base.Open([]);
        NobleModel.LogMainWindow(NobleModel.Shown, 0, 0);
        fromType = Args(datas).Optional(0, NobleFromType.None);
        // Wherever he opens it, a player who sees his new rank here need not be told of it again.
        isLevelUpAnimationNeedDisplay = Args(datas).Optional(1, false) || Noble.IsAnimationNeedDisplay;
        formerLevel = Noble.GetPriviousLevel();
        Noble.MarkRankSeen();
        Listen(EventConst.NOBLE_REWARD_CLAIM_SUCCESS, OnNobleRewardClaimed);
        Listen(EventConst.NOBLE_DATA_UPDATE, OnModelDataUpdate);
        // Over a round's result the shop lies in the top layer.
        var layer = App.WindowManager.IsShow(WindowConst.NewResult) ? WindowSorting.TopLayer : WindowSorting.DefaultLayer;
        this.SortOutsideTable(App.WindowManager.IsShow(WindowConst.ShopWindow) || isLevelUpAnimationNeedDisplay, SortingOrder, layer);
        CurDisplayLevel = fromType == NobleFromType.IconClick ? Noble.GetLeastClaimableRewardLevel() : Noble.GetCurrentLevel();
    }

    public void StopLevelUpAnimationCor()
    {
        StopRoutine(levelupAnimationCor);
        levelupAnimationCor = null;
    }

    void RefreshViewData()
    {
        StopLevelUpAnimationCor();
        if (isLevelUpAnimationNeedDisplay)
            levelupAnimationCor = StartRoutine(PlayLevelUp());
        else
        {
            view.ShowBadge(Noble.GetCurrentLevel());
            view.ShowBar(Noble.GetCurExpPercentage());
        }
        view.ShowNextLevel();
        view.ShowLevel(curDisplayLevel);
    }

    /// <summary>Fills the bar from empty in one second.</summary>
    IEnumerator PlayLevelUp()
    {
        isLevelUpAnimationNeedDisplay = false;
        view.ShowBadge(formerLevel);
        var end = Noble.GetCurExpPercentage();
        view.ShowBar(0);
        for (var value = 0f; value < end; )
        {
            value = MathF.Min(end, value + Stage.Clock.DeltaTime * end);
            view.ShowBar(value);
            yield return null;
        }
        view.ShowBadge(Noble.GetCurrentLevel());
    }

    void OnModelDataUpdate(object? _) => RefreshViewData();

    void OnNobleRewardClaimed(object? rewards)
    {
        RefreshViewData();
        if (rewards is List<RewardInfo> { Count: > 0 } list)
            GameUtils.ShowRewardList(list);
    }

    void OnPreviousLevelBtnClick()
    {
        Report(ButtonId.Previous);
        CurDisplayLevel--;
    }

    void OnNextLevelBtnClick()
    {
        Report(ButtonId.Next);
        CurDisplayLevel++;
    }

    void OnClaimRewardBtnClick()
    {
        Report(ButtonId.Claim);
        if (!MatchGuard.RefusesNow())
            Noble.RequestNobleReward(curDisplayLevel);
    }

    void OnGotoTopUpBtnClick()
    {
        Report(ButtonId.TopUp);
        GameUtils.OpenShop(ShopTabIndex.Ticket);
        OnClickClose();
    }

    public void OnHelpBtnClick()
    {
        if (App.WindowManager.Open<GameNobleRuleWindow>(WindowConst.GameNobleRuleWindow) is not { } rules)
            return;
        var own = Object.GetComponent<Canvas>()!;
        rules.SetCanvasSortOrder(own.SortingOrder + 1, own.SortingLayer);
        rules.SetContentTxt(Rules);
    }

    void OnBtnClose() => App.WindowManager.Close(WindowConst.GameNobleMainWindow);

    void Report(ButtonId pressed) => NobleModel.LogMainWindow(NobleModel.Clicked, (int)pressed, (int)fromType);
}
