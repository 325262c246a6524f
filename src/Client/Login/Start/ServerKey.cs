namespace Lumora.Client.Login;

/// <summary>
/// The key of a server that the player has named by its address. Who he is there depends on it. Once the server has shown it, it is kept,
/// and nothing goes there without it: somebody on the way could otherwise pretend that there is none, and read along.
/// </summary>
public static class ServerKey
{
    static ProtectedStore Store => Stage.Current.Single<ProtectedStore>();

    static ClientSettings Settings => Stage.Current.Single<ClientSettings>();
    static Web Web => Stage.Current.Single<Web>();

    /// <summary>The server that the player has named, if it may have a key. A guest's is none: it has just been found by its key.</summary>
    static Uri? Named =>
        Settings.IsRemote
        && !Visits.Current.IsGuest
        && Uri.TryCreate(Settings.ServerAddress, UriKind.Absolute, out var server)
        && server.Scheme == "http"
            ? server
            : null;

    /// <summary>The key that the server at this address has shown before; empty when it has shown none.</summary>
    public static string Kept(Uri server) => Store.Get(NameOf(server));

    /// <summary>From now on nothing goes to somebody else's server without this key, if it is not empty.</summary>
    internal static void Insist(Uri server, string key)
    {
        Settings.RemoteGame = key;
        Web.Known.Add(server, key);
    }

    /// <summary>Asks the server for its key before the player signs in.</summary>
    /// <param name="signIn">Runs when it is the server that he knows. He decides himself when it is not, and waits while it does not answer.</param>
    public static async Task Check(Action signIn)
    {
        if (Named is not { } server)
        {
            signIn();
            return;
        }
        App.LoginManager.InitLoginProgress();
        App.ViewManager.GetView<LoadingView>(ViewConst.Loading)?.ShowProgress();
        var kept = Kept(server);
        var shown = await Web.KeyOf(server, HostSearch.AnswerTime);
        if (shown == null && kept.Length == 0 && await AnswersPlainly(server))
            shown = "";
        if (shown == null)
            SmallPopWindow.ShowNotice("连接服务器失败，请重试", "重 试", () => _ = Check(signIn));
        else if (kept.Length == 0 || kept == shown)
            GoOn();
        else
            HostQuestion.Ask(
                "服务器和以前不一样了",
                $"{server.Authority} 可能清空了数据，也可能是别的电脑。请先问问服务器的主人。进去以后您可能要从头开始",
                "仍要进入",
                GoOn,
                () => App.MessageCenter.Dispatch(EventConst.UnlockLogin)
            );

        void GoOn()
        {
            Store.Set(NameOf(server), shown);
            Insist(server, shown);
            signIn();
        }
    }

    /// <summary>Some servers are only reached by a proxy, which lets no key through, and others hang up on who asks for one.</summary>
    static async Task<bool> AnswersPlainly(Uri server) =>
        (await WebRequest.Get($"{server}{UrlData.HttpServerInfo}").WithTimeOut(HostSearch.AnswerTime).Send()).Fault == WebFault.None;

    /// <summary>
    /// The connection is lost. If another server answers there by now, it can never be made again, so the player goes back to the login,
    /// where he decides about that server.
    /// </summary>
    public static async Task CheckAgain()
    {
        if (Settings.RemoteGame.Length > 0 && Named is { } server && await Web.KeyOf(server, HostSearch.AnswerTime) is { } shown)
            if (shown != Settings.RemoteGame && GameContext.loginSuccess)
                GameUtils.Logout(true);
    }

    static string NameOf(Uri server) => $"server-key@{server.Authority}";
}
