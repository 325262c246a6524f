namespace Lumora.Client.Login;

/// <summary>
/// The key of a server that the player has named by its address. Who he is there depends on it. Once the server has shown it, it is kept,
/// and nothing goes there without it: somebody on the way could otherwise pretend that there is none, and read along.
/// </summary>
public static class ServerKey
{
    static ProtectedStore Store => Stage.Current.Single<ProtectedStore>();

    /// <summary>The key that the server at this address has shown before; empty when it has shown none.</summary>
    public static string Kept(Uri server) => Store.Get(NameOf(server));

    /// <summary>Asks the server for its key before the player signs in.</summary>
    /// <param name="signIn">Runs when it is the server that he knows. He decides himself when it is not, and waits while it does not answer.</param>
    public static async Task Check(Action signIn)
    {
        var (settings, web) = (Stage.Current.Single<ClientSettings>(), Stage.Current.Single<Web>());
        // A guest's server has just been found by its key.
        if (!Uri.TryCreate(settings.ServerAddress, UriKind.Absolute, out var server) || !web.Known.Has(server) || Visits.Current.IsGuest)
        {
            signIn();
            return;
        }
        App.LoginManager.InitLoginProgress();
        App.ViewManager.GetView<LoadingView>(ViewConst.Loading)?.ShowProgress();
        var (kept, shown) = (Kept(server), await web.KeyOf(server, HostSearch.AnswerTime));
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
            settings.RemoteGame = shown;
            if (shown.Length > 0)
                web.Known.Add(server.IdnHost, shown);
            else
                web.Known.Remove(server.IdnHost);
            signIn();
        }
    }

    static string NameOf(Uri server) => $"server-key@{server.Authority}";
}
