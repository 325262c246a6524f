using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// After a coin round, watching a video doubles the player's win or refunds the loss: a few times a day, and only up to a maximum amount.
/// </summary>
sealed class RoundGifts(AccountStore accounts, RoundHistory history, Cashier cashier, DailyCounters days, PaidRounds paid, Tables tables)
    : IFeature
{
    const int NothingDue = 5006;
    const int TimesADay = 5;

    /// <summary>The bonus that the result names; 0 for none.</summary>
    const int GodOfWealth = 1;
    const int LargestGift = 100_000;

    /// <summary>The protocol's numbers for the two gifts.</summary>
    const int LossPaid = 9,
        WinDoubled = 10;

    /// <summary>For scripts: logins get the older result windows, which offer these gifts.</summary>
    bool olderResults;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        hooks.OnCoinResult(Offer);
        tables.IsPaid = (uid, round) => paid.Contains(uid, round.Battle, round.Number);
        hooks.OnLoginAnswer(
            (_, answer) =>
            {
                if (olderResults)
                    answer["fc"]!["newResult"] = "";
            }
        );
        routes.On(
            "stage.player.system_paid2",
            (player, message) =>
                Claim(player, message.ReqStageSystemPaid?.BattleId ?? 0, message.ReqStageSystemPaid?.RoundId ?? 0, LossPaid)
        );
        routes.On(
            "stage.player.share_double2",
            (player, message) =>
                Claim(player, message.ReqStageShareDouble?.BattleId ?? 0, message.ReqStageShareDouble?.RoundId ?? 0, WinDoubled)
        );
    }

    [Lever("older-results [open]", "gives the next logins the older result windows")]
    void ShowOlderResults(LeverCommand command) => olderResults = command.Flag("open");

    /// <summary>Adds the player's remaining offers for today to a round's result.</summary>
    void Offer(long uid, Push_Desk_RoundEndInfo result)
    {
        var player = accounts.Find(uid)!;
        result.ShareDoubleRemainTimes = TimesADay - days.Count(player, Counter(WinDoubled));
        result.SystemPaidRemainTimes = TimesADay - days.Count(player, Counter(LossPaid));
        result.ShareDoubleThreshold = result.SystemPaidThreshold = LargestGift;
        var change = ChangeIn(result, uid);
        var multiple = Multiple(player, change > 0 ? WinDoubled : LossPaid);
        // Kind, coins, multiple, trial. Sent without a bonus too, since the client keeps the last one.
        result.NewSystemPaidShareDouble.Add([multiple > 1 ? GodOfWealth : 0, Math.Abs(change) * multiple, multiple, 0]);
    }

    /// <summary>The god-of-wealth bonus doubles the day's first gift after a win.</summary>
    int Multiple(Account player, int kind) => kind == WinDoubled && days.Count(player, Counter(kind)) == 0 ? 2 : 1;

    public static long ChangeIn(Push_Desk_RoundEndInfo result, long uid) =>
        result.BeanDeskRoundItemInfo?.ResultList.FirstOrDefault(seat => seat.Uid == uid)?.ActualCoinIncome64
        ?? result.BeanDeskSCMJRoundItemInfo?.ResultList.FirstOrDefault(seat => seat.Uid == uid)?.ActualCoinIncome64
        ?? 0;

    static string Counter(int kind) => kind == LossPaid ? "lossPaid" : "winDoubled";

    void Claim(IPlayerLink link, int battle, int round, int kind)
    {
        // The client repeats the request until it is answered, so each round pays once.
        var player = accounts.Find(link.Uid)!;
        var played = history.Battle(battle).FirstOrDefault(kept => kept.RoundNumber == round && kept.HomeType == (int)RoomKind.Coin);
        var change = PaidRounds.CoinChange(played, link.Uid);
        var gift = kind == LossPaid ? -change : change;
        var multiple = Multiple(player, kind);
        if (
            played is null
            || gift is <= 0 or > LargestGift
            || paid.Contains(link.Uid, played)
            || !days.Use(player, Counter(kind), TimesADay)
        )
        {
            link.Send(new PbMessage { ResCode = NothingDue });
            return;
        }
        paid.Add(link.Uid, played);
        gift *= multiple;
        cashier.Give(link.Uid, Cashier.Coins, gift, Counter(kind));
        var push = new Push_Desk_CoinUpdate { Type = kind };
        push.UpdateInfo[link.Uid] = new()
        {
            Uid = link.Uid,
            Current = accounts.Balance(link.Uid, Currency.Coin),
            UpdateNum = (int)gift,
            UpdateNum64 = gift,
        };
        link.Send(new PbMessage { PushDeskCoinUpdate = push });
    }
}
