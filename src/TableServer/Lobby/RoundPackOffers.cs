using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>Offers a coin pack after a big win and after a big loss, each once a day.</summary>
sealed class RoundPackOffers(AccountStore accounts, DailyCounters days) : IFeature
{
    /// <summary>The daily counters of offers.</summary>
    const string AfterWin = "packAfterWin",
        AfterLoss = "packAfterLoss";

    /// <summary>The smallest win or loss that triggers an offer, half the smallest pack; 0 switches the offers off.</summary>
    long least = 50_000;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        hooks.OnCoinResult(Offer);
    }

    [Lever("round-packs from", "offers packs after a win or loss of so many coins; 0 ends the offers")]
    void SetLeast(LeverCommand command) => least = command.Number("from");

    void Offer(long uid, Push_Desk_RoundEndInfo result)
    {
        var change = RoundGifts.ChangeIn(result, uid);
        if (
            result.GameEndRechargeType == 0
            && least > 0
            && Math.Abs(change) >= least
            && days.Use(accounts.Find(uid)!, change < 0 ? AfterLoss : AfterWin, 1)
        )
            result.GameEndRechargeType = change < 0 ? PayKind.NoLose : PayKind.Double;
    }
}
