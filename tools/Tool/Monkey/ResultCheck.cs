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
    int stake;
    float left,
        sinceTold = LongestSilence;
    string place = "";

    static bool IsTold =>
        Sight.Windows.Exists(window => window.showsResult || window is LiuJuWindow)
        || Regex.IsMatch(Sight.Message, "(离开|离线|上次).*结束|解散");

    /// <summary>A round is over. He may have been told just before this was noticed.</summary>
    public void Expect()
    {
        if (sinceTold > 2)
            (left, place) = (LongestSilence, Sight.Place);
    }

    /// <summary>Asks the server whether a round is over, which the client may not have heard.</summary>
    public void Look()
    {
        var uid = GameContext.Uid;
        var ended = kept.Select(kind => game.History.LastRoundOf(uid, kind)).OfType<KeptRound>().MaxBy(round => round.Ended);
        var now = (uid, ended?.BattleId ?? 0, ended?.RoundNumber ?? 0);
        // Whose part in a coin match was over has seen how, and may have left for another.
        if (now != last && last.Uid == uid && (ended?.HomeType == (int)HomeType.FriendGame || ended?.HomeId == stake))
            Expect();
        (last, stake) = (now, game.RoomWithStake(uid));
    }

    /// <summary>After each frame, since an impatient player closes a result at once.</summary>
    public void Pass(float seconds)
    {
        sinceTold = IsTold ? 0 : sinceTold + seconds;
        if (sinceTold == 0)
            left = 0;
        if (left > 0 && Sight.Scene != SceneConst.Loading && (left -= seconds) <= 0)
            tell(new($"untold result: {Sight.Scene}", $"ended at {place}, now at {Sight.Place}"));
    }
}
