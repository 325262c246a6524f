using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.Platform;
using Lumora.Client.Table;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Lumora.TableServer;

namespace Lumora.Desktop.Host;

/// <summary>
/// Asks for confirmation before quitting, since the local server stops too: on Escape when there is nothing to close, and on closing
/// the program during play.
/// </summary>
public sealed class ExitQuestion
{
    readonly Stage stage = Stage.Current;
    readonly BackKeyFilter input;
    readonly GameServer? server;
    readonly bool playsHere;
    HostQuestion? question;

    /// <param name="input">The stage's input.</param>
    /// <param name="server">The local server; null when there is none.</param>
    /// <param name="isGuest">The player is on a friend's server. His own still runs.</param>
    public ExitQuestion(BackKeyFilter input, GameServer? server, bool isGuest = false)
    {
        this.input = input;
        this.server = server;
        playsHere = server != null && !isGuest;
        input.Escape = OnEscape;
    }

    static GameModel? Table => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game);

    /// <summary>At a table at which something is still to be won or lost.</summary>
    static bool IsPlaying =>
        App.SceneController.GetCurSceneKey() == SceneConst.Game
        && !GameMatchController.IsSearching
        && GameUtils.GetHomeType() switch
        {
            HomeType.REPLAY => false,
            HomeType.FriendGame => Table?.roundInfo?.RoundStatus != (int)RoundStatus.Final,
            // Every round is a match of its own.
            _ => !PlayerInfoMgr.Instance.isInResult,
        };

    /// <summary>In a friend room whose match has not begun.</summary>
    static bool IsWaiting => Table?.homeInfo is { HomeType: (int)HomeType.FriendGame, Status: (int)HomeStatus.Uninit };

    bool OthersPlayHere =>
        server != null
        && server.Endpoints.All.Sum(endpoint => endpoint.Players)
            > (playsHere && App.ConnManager.GetIsLogined(GameSocketType.Game) ? 1 : 0);

    /// <summary>Called when the player closes the window. False keeps it open while the question is shown.</summary>
    public bool MayClose()
    {
        if (!OthersPlayHere && !(playsHere && IsPlaying))
            return true;
        Ask(stage.Host.System.Quit);
        return false;
    }

    bool OnEscape()
    {
        // In a text field the key only ends the typing.
        if (stage.Single<FlatWorld>().Focused != null)
            return true;
        if (stage.FindComponents<HostQuestion>() is [.., var open])
            open.Dismiss();
        else if (App.MainController.BackKeyHandler is { } handler)
            handler();
        else if (!App.WindowManager.CloseTop())
            Ask(input.PressBack);
        return false;
    }

    void Ask(Action yes)
    {
        if (question.IsAlive())
            return;
        var loss =
            OthersPlayHere ? "还有玩家连接在这台电脑上，退出后房间都会关闭，发了牌的一局由系统马上打完"
            : playsHere && !IsPlaying && Table is { isExitStatus: true } ? "您离开的那一局由系统马上打完，输赢照算，记入战绩"
            : !IsPlaying ? "金币和战绩都已保存，欢迎再来"
            : playsHere && IsWaiting ? "还没有开局，退出后这个房间不会保留"
            : playsHere ? LossAtOwnTable()
            : IsWaiting ? "还没有开局，退出后座位会让出来"
            : GameUtils.GetHomeType() == HomeType.FriendGame ? "五分钟内回来，座位还为您保留"
            : "牌局还在进行，退出后将由系统托管";
        question = HostQuestion.Ask("要退出游戏吗？", loss, "退出游戏", yes);
    }

    /// <summary>The server plays the round to its end before it stops. One that has not been dealt costs nothing.</summary>
    static string LossAtOwnTable() =>
        GameUtils.GetHomeType() switch
        {
            HomeType.FriendGame => "退出后房间不会保留，发了牌的一局由系统马上打完，记入战绩",
            HomeType.Level => "退出后，发了牌的这一关由系统马上打完，用掉的体力不退还",
            _ => "退出后，发了牌的这一局由系统马上打完，输赢照算，记入战绩",
        };
}
