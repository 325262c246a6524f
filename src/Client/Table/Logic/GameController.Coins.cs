using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Coin, bean and point updates: writes the balances and plays their effects.</summary>
public sealed partial class GameController
{
    /// <summary>For <see cref="GameView.PlayTipScore"/>: neither capped nor broke.</summary>
    const int NoState = -1;

    /// <summary>Seconds after which a change shows at the seat, so that what it is for has been seen before.</summary>
    const float ChangeDelay = 1.5f;

    /// <summary>The push that last wrote each player's balance or points, so that a delayed one cannot overwrite a newer one.</summary>
    readonly Dictionary<long, int> writtenBy = [];

    /// <summary>Seconds that the wind of an added kong blows before the payment.</summary>
    static float WindTime => GameUtils.IsAreaScMj() ? 1.7f : 1;

    void OnCoinUpdate(object? body)
    {
        if (body is not PbMessage { PushDeskCoinUpdate: { } push })
            return;
        if (push.Detail != (int)CoinUpdateDetail.KaKong)
        {
            OnCoinUpdateBack(push);
            return;
        }
        Hold(1); // while the wind blows
        var kongs = (CoinUpdateType)push.Type is CoinUpdateType.CoinUpdateKong or CoinUpdateType.PointUpdateKong;
        var winner = push.UpdateInfo.Values.LastOrDefault(entry => kongs && Change(entry) >= 1 && Model.GetPartnerInfo(entry.Uid) != null);
        if (winner != null)
            View?.PlayKaKongAction(Model.GetPlayerRelativeDirection(winner.Uid), ActionType.KaKong);
        var number = MessageOrder.Current.HandledOrNext();
        InvokeLater(() => MessageOrder.Current.Handle(number, () => OnCoinUpdateBack(push)), WindTime);
    }

    /// <summary>Holds the inbound messages back, except in friend rooms.</summary>
    static void Hold(float seconds)
    {
        if (!IsFriendRoom)
            App.SocketMessageHandler.LockByTime(seconds);
    }

    static bool ForBeans => GameUtils.IsBeanType(Room?.category ?? 0);

    static long Change(Bean_Desk_CoinUpdateInfo entry) => ForBeans ? entry.UpdateNum64 : entry.UpdateNum;

    void OnCoinUpdateBack(Push_Desk_CoinUpdate push)
    {
        var number = MessageOrder.Current.HandledOrNext();
        Hold(GameUtils.IsAreaScMj() ? 0.7f : 0.5f); // while the change can be read
        var type = (CoinUpdateType)push.Type;
        foreach (var entry in push.UpdateInfo.Values)
        {
            var own = entry.Uid == GameContext.Uid;
            var isOld = own && !type.IsOfPoints() && Wallet.Current.HasChangedSince(number);
            var newest = writtenBy.GetValueOrDefault(entry.Uid) <= number && !isOld;
            if (newest)
                writtenBy[entry.Uid] = number;
            if (Model.GetPartnerInfo(entry.Uid) is { } seat)
            {
                if (newest)
                    Write(seat, type, entry.Current);
                ShowChange(seat, type, entry);
            }
            if (own)
                OwnBalance(type, entry);
            // After a return the seat shows what the player had when the table was laid.
            if (isOld)
                GameUtils.UpdateCoin();
        }
        FlyCoins(push, type);
        if (type is not (CoinUpdateType.CoinUpdateRoundEnd or CoinUpdateType.PointUpdateRoundEnd))
            Overlay?.seats.ShowBalances();
    }

    /// <summary>Flies coins from the payers to the winners of a payment made during the round.</summary>
    void FlyCoins(Push_Desk_CoinUpdate push, CoinUpdateType type)
    {
        if (
            type is not (CoinUpdateType.CoinUpdateKong or CoinUpdateType.CoinUpdateHu or CoinUpdateType.CoinUpdateZiMo)
            || View?.gameAniView is not { } effects
        )
            return;
        var seats = push.UpdateInfo.Values.ToLookup(
            entry => Math.Sign(Change(entry)),
            entry => Model.GetPlayerRelativeDirection(entry.Uid)
        );
        foreach (var winner in seats[1])
            effects.PlayCoinFlight([.. seats[-1]], winner);
    }

    static void Write(Bean_Desk_PartnerInfo seat, CoinUpdateType type, long balance)
    {
        if (type.IsOfPoints())
            seat.PointNum = (int)balance;
        else
            seat.Coin = balance;
    }

    void ShowChange(Bean_Desk_PartnerInfo seat, CoinUpdateType type, Bean_Desk_CoinUpdateInfo entry)
    {
        var change = Change(entry);
        switch (type)
        {
            case CoinUpdateType.Hu or CoinUpdateType.ZiMo or CoinUpdateType.CoinUpdateHu or CoinUpdateType.CoinUpdateZiMo:
                PlayEffect(seat, change, GameUtils.IsAreaScMj() ? 0 : ChangeDelay, GameUtils.IsCrazyMj() ? entry.State : NoState);
                break;
            case CoinUpdateType.CoinUpdateKong or CoinUpdateType.PointUpdateKong:
                PlayEffect(seat, change, 0, NoState);
                break;
            case CoinUpdateType.CoinUpdateFollowDealer or CoinUpdateType.PointUpdateFollowDealer:
                if (seat.Uid == (Model.diceInfo?.DealerUid ?? GameContext.Uid))
                    View?.PlayGameTip(Model.GetPlayerRelativeDirection(seat.Uid), GameTipType.GenZhuang);
                PlayEffect(seat, change, ChangeDelay, NoState);
                break;
        }
        // Each entry has a type of its own, which is not one of the push's types.
        if (entry.UpdateType != (int)global::Protocol.CoinUpdateType.JinZhongZhao)
            return;
        GameUtils.ShowJinZhongZhaoByWind((Wind)seat.DoorWind, 1);
        PlayEffect(seat, Math.Abs(change), ChangeDelay, NoState);
    }

    /// <summary>The change floats up from the seat.</summary>
    void PlayEffect(Bean_Desk_PartnerInfo seat, long num, float delay, int state)
    {
        if (View is not { } table)
            return;
        var direction = Model.GetPlayerRelativeDirection(seat.Uid);
        InvokeLater(
            () =>
            {
                if (table.IsAlive())
                    table.PlayTipScore(direction, num, state);
            },
            delay
        );
    }

    void OwnBalance(CoinUpdateType type, Bean_Desk_CoinUpdateInfo entry)
    {
        var change = Change(entry);
        switch (type)
        {
            case CoinUpdateType.ReliefFundUpdate or CoinUpdateType.SystemPaid or CoinUpdateType.ShareDouble:
                Keep(entry.Current);
                if (type == CoinUpdateType.ReliefFundUpdate)
                    GameUtils.ShowReward(RewardType.Coin, change);
                else
                    App.AppGuideManager.ShowMinGoldPaidAward(change);
                return;
            case CoinUpdateType.CoinUpdateKong
            or CoinUpdateType.CoinUpdateFollowDealer
            or CoinUpdateType.CoinUpdateGameConsume
            or CoinUpdateType.CoinUpdateRoundEnd
            or CoinUpdateType.CoinUpdateHu
            or CoinUpdateType.CoinUpdateZiMo:
                Keep(entry.Current);
                var inPlay = type is CoinUpdateType.CoinUpdateKong or CoinUpdateType.CoinUpdateHu or CoinUpdateType.CoinUpdateZiMo;
                // Blood-flow and blood-battle rounds have their own revive offer.
                var blood = IsCoinMatch && Model.homeInfo?.Category is (int)GameType.TypeXueLiuChengHe or (int)GameType.TypeXueZhanDaoDi;
                if (entry.Current <= 0 && inPlay && !blood)
                    App.AlmsMgr.ShowAlmsView(true);
                break;
        }
        if (change > 0 && IsPaidInPlay(type))
            App.AudioManager.PlaySound(AudioPath.GangCoin);
    }

    static bool IsPaidInPlay(CoinUpdateType type) =>
        type
            is CoinUpdateType.CoinUpdateKong
                or CoinUpdateType.CoinUpdateFollowDealer
                or CoinUpdateType.PointUpdateKong
                or CoinUpdateType.PointUpdateFollowDealer
                or CoinUpdateType.Hu
                or CoinUpdateType.ZiMo
                or CoinUpdateType.CoinUpdateHu
                or CoinUpdateType.CoinUpdateZiMo;

    static void Keep(long balance) => Wallet.Current.Set(ForBeans ? RewardType.Bean : RewardType.Coin, balance);
}
