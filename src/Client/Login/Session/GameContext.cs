namespace Lumora.Client.Login;

/// <summary>The signed-in player's identity.</summary>
public static class GameContext
{
    const int FirstDrawnUid = 179000,
        DrawnUids = 100000;

    public static bool loginSuccess
    {
        get => Kept.LoginSuccess;
        set => Kept.LoginSuccess = value;
    }
    public static int uid
    {
        get => Kept.Uid;
        set => Kept.Uid = value;
    }

    /// <summary>The room that the player is in.</summary>
    public static int homeid
    {
        get => Kept.Homeid;
        set => Kept.Homeid = value;
    }

    /// <summary>The player's id; 0 while nobody is signed in. A login without an id gets one, which it keeps.</summary>
    public static int Uid
    {
        get
        {
            if (!loginSuccess)
                return 0;
            if (uid == 0)
                uid = FirstDrawnUid + Random.Shared.Next(DrawnUids);
            return uid;
        }
        set => uid = value;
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
        if (!App.LocalStorage.HasKey(FirstServerKey))
            App.LocalStorage.SetString(FirstServerKey, App.GlobalData.RemoteServer);
    }

    static State Kept => Stage.Current.Single<State>();

    sealed class State
    {
        public bool LoginSuccess;
        public int Uid,
            Homeid;
    }
}
