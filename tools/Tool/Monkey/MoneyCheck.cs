using Lumora.Client.Economy;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.Table;
using Lumora.Engine;
using Lumora.TableServer.Accounts;

namespace Lumora.Tool.Monkey;

/// <summary>Compares the balances that the lobby and a result show with those that the server has booked.</summary>
sealed class MoneyCheck(BoxedGame game, Action<Fault> tell)
{
    /// <summary>They may differ until a client has noticed that its connection is dead, in seconds.</summary>
    const double LongestDifference = 80;

    /// <summary>When each wrong balance was first seen.</summary>
    readonly Dictionary<string, double> differs = [];
    readonly HashSet<string> compared = [];

    public void Look()
    {
        // A round that the player has left still costs or brings money; he is told at its end.
        if (
            Sight.Scene != SceneConst.Hall && !IsBetweenRounds
            || GameContext.Uid == 0
            || game.IsAtStake(GameContext.Uid)
            || game.Accounts.Find(GameContext.Uid) is not { } account
        )
        {
            differs.Clear();
            return;
        }
        compared.Clear();
        var login = PlayerInfoMgr.Instance.loginData;
        Compare("coins", login.userInfo.coin, account.Coin);
        Compare("beans", login.bean, account.Bean);
        Compare("tickets", login.userBag?.ticket ?? 0, account.Ticket);
        foreach (var label in Stage.Current.FindComponents<CurrencyLabel>())
            if (label.targetText is { } text && label.currencyType != CurrencyType.Zuanshi)
                Compare(
                    $"the label {Pressable.PathOf(label.Object)}",
                    text.Plain,
                    App.StringUtils.ConvertToChineseUnit(Booked(account, label.currencyType))
                );
        // A label that comes back counts up anew.
        foreach (var gone in differs.Keys.Except(compared).ToList())
            differs.Remove(gone);
    }

    static bool IsBetweenRounds =>
        Sight.Scene == SceneConst.Game
        && App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game) is { roundStatus: ERoundStatus.RoundEnd };

    static long Booked(Account account, CurrencyType currency) =>
        currency switch
        {
            CurrencyType.Coin => account.Coin,
            CurrencyType.Ticket => account.Ticket,
            _ => account.Bean,
        };

    void Compare(string what, object shown, object booked)
    {
        compared.Add(what);
        if (shown.ToString() == booked.ToString())
            differs.Remove(what);
        else if (!differs.TryAdd(what, game.Played) && game.Played - differs[what] > LongestDifference)
            tell(new($"wrong balance: {what}", $"shown {shown}, booked {booked}"));
    }
}
