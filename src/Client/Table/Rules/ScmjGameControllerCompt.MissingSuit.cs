using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The missing suit: a player who still holds its tiles must discard them first and cannot win.</summary>
public sealed partial class ScmjGameControllerCompt
{
    /// <summary>For <see cref="ScmjGameUIViewCompt.ShowOtherPlayerState"/>: the other players choose a suit.</summary>
    internal const int ForSuit = 2;
    const string CannotWin = "选一门打掉，缺一门才能胡",
        Wait = "等待其他玩家选择...";

    /// <summary>The tiles of the given-up suit that the local player still holds, by kind.</summary>
    readonly List<int> queArr = [];

    public List<int> GetQueArr() => queArr;

    static Bean_Desk_PartnerInfo? OwnSeat => Model?.GetPartnerInfo(GameContext.Uid);

    // ---- the choice ----

    void OnHandleShortCardStart(object? body)
    {
        if (body is PbMessage { PushDeskShortCard: { } push })
            OnShortCardStart(push.Info?.RemainTime ?? 0, null);
    }

    /// <param name="remainTime">Milliseconds to choose, 0 for none.</param>
    /// <param name="chosen">Who has chosen; nobody without it.</param>
    void OnShortCardStart(int remainTime, IDictionary<long, bool>? chosen)
    {
        App.WindowManager.Open(WindowConst.ScmjMissCardType);
        StartSuitClock(remainTime);
        SichuanOverlay?.ShowOtherPlayerState(ForSuit, chosen);
        Overlay?.startTips.ShowStartTips(CannotWin, BannerPlace);
    }

    /// <summary>It ends a second early: the server must have the choice by then.</summary>
    static void StartSuitClock(int remainTime)
    {
        if (remainTime > 0)
            View?.dashBoard?.StartCountdown(remainTime / 1000f - 1);
    }

    void OnShortCardActionEnd(object? body)
    {
        if (body is PbMessage { PushDeskShortCardOperate: { } push })
            SichuanOverlay?.HideOhterPlayerState(push.Uid, ForSuit);
    }

    void OnMyShortCardEnd(object? body)
    {
        if (body is not PbMessage { ResDeskShortCard: { } answer })
            return;
        // Still open, it has been answered by the server, which plays for him.
        App.WindowManager.GetWindow<ScmjMissCardTypeWindow>(WindowConst.ScmjMissCardType)?.Leave(answer.ShortCardType);
        Overlay?.startTips.ShowStartTips(Wait, BannerPlace);
        UpdateShortCard([new(answer.Uid, answer.ShortCardType)]);
    }

    void OnShortCardEnd(object? body)
    {
        if (body is not PbMessage { PushDeskShortCardResult: { } push })
            return;
        Close(WindowConst.ScmjMissCardType);
        UpdateShortCard(push.Result);
        // The dealer begins, and may be offered a call before he is asked to discard.
        if (View?.GetIFrontHandView() is { } hand && HandSize.HasExtraTile(hand.GetCardCount()))
            hand.SperateRightCard();
        Overlay?.startTips.HideStartTips();
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.ShowDealerTip);
    }

    static void UpdateShortCard(IEnumerable<KeyValuePair<long, int>> suits)
    {
        var overlay = SichuanOverlay;
        foreach (var (uid, suit) in suits)
        {
            // The discard check needs the suit even when no mark can be shown.
            if (Model?.GetPartnerInfo(uid) is { } seat)
                seat.ShortCard = suit;
            overlay?.ShowQueMenMark(uid, suit);
        }
        View?.GetIFrontHandView()?.OrderHandCard();
    }

    // ---- the discard rule ----

    /// <summary>Masks the hand for the missing-suit rule. Called by the table view after it changes.</summary>
    public void ShowMissCardMask()
    {
        if (!GameUtils.IsAreaScMj() || Model?.handCardMap?.ContainsKey(GameContext.Uid) != true)
            return;
        queArr.Clear();
        if (OwnSeat is not { ShortCard: not 0 })
            return;
        queArr.AddRange(TilesToGiveUp().Select(tile => tile.Cid));
        if (queArr.Count > 0)
            View?.SetHandCardMask(false, [.. queArr]);
        else
            View?.SetHandCardMask(false);
    }

    /// <summary>What the local player holds of the given-up suit.</summary>
    static IEnumerable<Bean_Card_HandCardInfo> TilesToGiveUp() =>
        Model?.handCardMap?.GetValueOrDefault(GameContext.Uid)?.HandCardMap.Values.Where(tile => tile.Type == OwnSeat?.ShortCard) ?? [];

    /// <summary>Refuses a discard that breaks the missing-suit rule; without a seat record the server decides.</summary>
    public override bool CheckCanPutDownCard(Bean_Card_HandCardInfo cardInfo)
    {
        if (WonTiles?.FrontHuPaiNum() > 0 && View?.GetIFrontHandView()?.GetCardBySid(cardInfo.Sid)?.GetIsMask() == true)
            return false;
        if (OwnSeat is not { } seat || cardInfo.Type == seat.ShortCard || !TilesToGiveUp().Any())
            return true;
        GameUtils.ToastTips("必须先打定缺的那门牌");
        return false;
    }
}
