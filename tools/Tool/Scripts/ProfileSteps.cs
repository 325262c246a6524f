/*
 * Opens the player's profile and compares its figures with ones worked out anew from the stored
 * coin rounds. It first checks the totals over all games, then goes through the tabs of the games
 * that the player has rounds in. Each figure passes through Expect, which prints what is shown and
 * throws on a difference.
 */
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Lobby;
using Lumora.Client.Login;
using Lumora.Engine.Ui;
using Lumora.TableServer.Accounts;
using Protocol;

namespace Lumora.Tool.Scripts;

/// <summary>Compares the player's profile with his rounds.</summary>
sealed class ProfileSteps(ScriptClient client)
{
    const int RecentRounds = 20;

    [Step("profile", "the player opens his profile, whose figures are those that his stored coin rounds add up to")]
    void Compare(string _)
    {
        var history = client.Game.History;
        // The range is open on every side, so all coin rounds come back. The recent win rate takes
        // the first 20, which relies on the latest rounds coming first. At least one round must be
        // stored, since Max throws on an empty list.
        var rounds = history.RoundsOf(GameContext.Uid, (int)HomeType.GoldGame, 0, long.MaxValue, int.MaxValue);
        client.Do("click AvatarNode/avatar");
        client.Do("wait AllTxt0");
        client.Do("advance 2"); // on a slow line the figures come later
        Expect("AllTxt0", $"{rounds.Count}");
        Expect("AllTxt1", WinRate(rounds));
        Expect("AllTxt2", WinRate([.. rounds.Take(RecentRounds)]));
        Expect("AllTxt3", Multiple(rounds));
        foreach (var game in rounds.GroupBy(round => round.Category))
        {
            Choose(GameUtils.GetCategroyDes((GameType)game.Key));
            Expect("Txt0", $"{game.Count()}");
            Expect("Txt1", WinRate([.. game]));
            Expect("Txt2", Multiple(game));
        }
        client.Do("close NewRoleInfoWindow");

        string Multiple(IEnumerable<KeptRound> some) => App.StringUtils.ConvertToChineseUnit(some.Max(BestMultiple)) + "倍";

        int BestMultiple(KeptRound round)
        {
            var record = Game_Coin_Record.Parser.ParseFrom(history.CoinRecord(round.BattleId, round.RoundNumber, GameContext.Uid));
            // A record keeps its hands in one of two messages, depending on the game; the second
            // is read when the first is absent.
            var hands = record.BeanDeskRoundItemInfo?.HandCardInfoList ?? record.BeanDeskSCMJRoundItemInfo.HandCardInfoList;
            return hands[GameContext.Uid].Maxscore;
        }
    }

    /// <summary>Goes on to the next game until it is this one: not all tabs fit the bar.</summary>
    void Choose(string game)
    {
        for (var presses = 0; !IsChosen(); presses++)
        {
            // The limit follows the number of game types, so a tab that does not exist ends in an
            // error and not in an endless loop.
            if (presses > Enum.GetValues<GameType>().Length)
                throw new ArgumentException($"The profile has no tab for {game}");
            client.Do("click gameFigures/rightBtn");
        }
        Console.WriteLine($"  {game}");

        bool IsChosen() =>
            client
                .Driver.Find("gameFigures")!
                .GetComponentsInChildren<SScrollerBarRender>()
                .Any(tab => tab.Bg.Object.ActiveSelf && tab.Txt.Plain == game);
    }

    /// <summary>
    /// Only a gain above zero counts as won. Math.Round takes halves to the even number: 1 win in 8
    /// rounds is 12.5 and gives 12%, 3 in 8 is 37.5 and gives 38%.
    /// </summary>
    static string WinRate(IReadOnlyCollection<KeptRound> rounds) =>
        $"{Math.Round(100.0 * rounds.Count(round => round.Changes[GameContext.Uid] > 0) / rounds.Count)}%";

    void Expect(string name, string figure)
    {
        // Only the last line of the text is the figure. A name that is not found gives null, which
        // fails as a mismatch.
        var shown = client.Driver.Find(name)?.GetComponent<Text>()?.Plain.Split('\n')[^1];
        Console.WriteLine($"  {name}: {shown}");
        if (shown != figure)
            throw new ArgumentException($"{name} shows {shown}; the stored rounds make it {figure}");
    }
}
