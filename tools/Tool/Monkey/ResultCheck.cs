using System.Text.RegularExpressions;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.TableUi;
using Lumora.TableServer.Accounts;

namespace Lumora.Tool.Monkey;

/// <summary>Finds rounds that have ended for the player without his having seen how, or read that they are over.</summary>
sealed class ResultCheck(BoxedGame game, Action<Fault> tell)
{
    /// <summary>Seconds in which he must be told. A client needs some to notice that its connection is dead.</summary>
    const float LongestSilence = 80;

    /// <summary>The rounds that the server keeps. Of a level only the client knows.</summary>
    static readonly int[] kept = [(int)HomeType.GoldGame, (int)HomeType.FriendGame];

    (long Uid, long Battle, int Round) last;
    float left;
    string place = "";

    static bool IsTold =>
        Sight.Windows.Exists(window => window.showsResult || window is LiuJuWindow)
        || Regex.IsMatch(Sight.Message, "局.*(结束|解散)|房间.*解散");

    /// <summary>The client knows that the round is over.</summary>
    public void Expect() => (left, place) = (LongestSilence, Sight.Place);

    public void Look(float passed)
    {
        var uid = GameContext.Uid;
        if (uid == 0 || Sight.Scene == SceneConst.Loading)
            return;
        var ended = kept.Select(kind => game.History.LastRoundOf(uid, kind)).OfType<KeptRound>().MaxBy(round => round.Ended);
        var now = (uid, ended?.BattleId ?? 0, ended?.RoundNumber ?? 0);
        if (now != last && last.Uid == uid)
            Expect();
        last = now;
        if (left <= 0)
            return;
        if (IsTold)
            left = 0;
        else if ((left -= passed) <= 0)
            tell(new($"untold result: {Sight.Scene}", $"ended at {place}, now at {Sight.Place}"));
    }
}
