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

    /// <summary>The server that the player has named, if it has a key. A guest's is none: it has just been found by its key.</summary>
    static Uri? Named =>
        Uri.TryCreate(Settings.ServerAddress, UriKind.Absolute, out var server) && Web.Known.Has(server) && !Visits.Current.IsGuest
            ? server
            : null;

    /// <summary>The key that the server at this address has shown before; empty when it has shown none.</summary>
    public static string Kept(Uri server) => Store.Get(NameOf(server));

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
        var (kept, shown) = (Kept(server), await Web.KeyOf(server, HostSearch.AnswerTime));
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
            Settings.RemoteGame = shown;
            if (shown.Length > 0)
                Web.Known.Add(server.IdnHost, shown);
            else
                Web.Known.Remove(server.IdnHost);
            signIn();
        }
    }

    /// <summary>
    /// The connection is lost. If another server answers there by now, it can never be made again, so the player goes back to the login,
    /// where he decides about that server.
    /// </summary>
    public static async Task CheckAgain()
    {
        if (Named is { } server && await Web.KeyOf(server, HostSearch.AnswerTime) is { } shown)
            if (shown != Settings.RemoteGame && GameContext.loginSuccess)
                GameUtils.Logout(true);
    }

    static string NameOf(Uri server) => $"server-key@{server.Authority}";
}
