namespace Lumora.Client.Login;

/// <summary>The signed-in player's identity.</summary>
public static class GameContext
{
    const int FirstDrawnUid = 179000,
        DrawnUids = 100000;

    public static bool loginSuccess
    {
        get => Kept.LoginSuccess;
        set
        {
            Kept.LoginSuccess = value;
            DrawMissingUid();
        }
    }
    public static int uid
    {
        get => Kept.Uid;
        set
        {
            Kept.Uid = value;
            DrawMissingUid();
        }
    }

    /// <summary>The room that the player is in.</summary>
    public static int homeid
    {
        get => Kept.Homeid;
        set => Kept.Homeid = value;
    }

    /// <summary>The player's id; 0 while nobody is signed in.</summary>
    public static int Uid
    {
        get => loginSuccess ? uid : 0;
        set => uid = value;
    }

    /// <summary>A login without an id gets one, which it keeps.</summary>
    static void DrawMissingUid()
    {
        if (loginSuccess && uid == 0)
            Kept.Uid = FirstDrawnUid + Random.Shared.Next(DrawnUids);
    }

    /// <summary>
    /// Names the player in stored settings. Two servers may give two players the same number. The first of them keeps the plain
    /// number, under which older versions have stored his settings; the others add the server's address.
    /// </summary>
    public static string StoredId
    {
        get
        {
            var server = App.GlobalData.RemoteServer;
            var isFirst = !App.LocalStorage.HasKey(FirstServerKey) || App.LocalStorage.GetString(FirstServerKey) == server;
            return isFirst ? $"{Uid}" : $"{Uid}@{server}";
        }
    }

    /// <summary>The server on which this number was met first is stored under it.</summary>
    static string FirstServerKey => $"server_of_{Uid}";

    /// <summary>At the login: notes whose number this is, for <see cref="StoredId"/>.</summary>
    public static void ClaimNumber()
    {
        var server = App.GlobalData;
        // Older versions have stored the address of a server that is now known by its key.
        if (
            !App.LocalStorage.HasKey(FirstServerKey)
            || server.RemoteServer.Length > 0 && App.LocalStorage.GetString(FirstServerKey) == server.RemoteAddress
        )
            App.LocalStorage.SetString(FirstServerKey, server.RemoteServer);
    }

    static State Kept => Stage.Current.Single<State>();

    sealed class State
    {
        public bool LoginSuccess;
        public int Uid,
            Homeid;
    }
}
