/*
 * Handles the server's notice that the account was logged in elsewhere. OnKickUser tells the
 * socket of the kick, closes the match window and lets the player choose, except where the
 * carnival window is open. SignInAgain then works out the server: it moves to the room's server,
 * reloads the state on the current one, or ends in a notice that quits the game. The kick counts
 * as an action message, so it can wait behind a scene load or an animation lock before this runs.
 */
namespace Lumora.Client.Net;

/// <summary>The kick: the account logged in elsewhere, and the player may log in again or quit.</summary>
public sealed partial class SocketMessageHandler
{
    void OnKickUser(Push_Gate_KickUser kick)
    {
        App.Socket.OnKick();
        GameMatchController.CloseMatchWindow();
        // From here the player goes to the mini-program, which signs him in there. He need not be asked when he comes back.
        if (App.WindowManager.IsShow(WindowConst.CarnivalEntranceWindow))
        {
            SignInAgain(kick);
            return;
        }
        App.WindowManager.Open(
            WindowConst.SmallPopTipsWindow,
            new PopData
            {
                tipsLabel = "您的账号正在异地登录，是否重新登录？",
                sureFunc = () => SignInAgain(kick),
                unexpectedFunc = () => SignInAgain(kick),
                cancelFunc = () =>
                {
                    Statistic.SignedInElsewhere(signsInAgain: false);
                    App.Socket.OnKickClick();
                    Stage.Host.System.Quit();
                },
                needClose = true,
                ClickBgClose = false,
            }
        );
    }

    void SignInAgain(Push_Gate_KickUser kick)
    {
        Statistic.SignedInElsewhere(signsInAgain: true);
        var server = App.ConnManager.GetServerByRoom(kick.HomeId);
        GameMatchController.CloseMatchWindow();
        // An empty string means that no server is known for the room, so the one named in the kick
        // is tried next.
        if (server.Length == 0)
            server = App.ConnManager.GetServerByServerId((int)kick.NewServerId);
        // With HomeId 0 there is no room to return to, so the else branch runs whatever the
        // lookups gave.
        if (kick.HomeId != 0 && server.Length > 0)
        {
            if (!App.Socket.IsServerAvailable(server))
            {
                SmallPopWindow.ShowNotice(
                    "服务器连接异常，请重新启动游戏。",
                    "确 定",
                    () =>
                    {
                        Statistic.KickUserErrClick();
                        Stage.Host.System.Quit();
                    }
                );
                return;
            }
            App.Socket.OnKickClick();
            if (server != App.Socket.GetCurServer())
            {
                // The room is stored before the change of server, because this path returns
                // without asking for the state below.
                PlatformUtils.SetFriendRoomId(kick.HomeId);
                App.Socket.ChangeServer(server);
                return;
            }
        }
        else
            App.Socket.OnKickClick();
        GameUtils.OnDataError();
    }
}
