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
            var (number, server) = ($"{Uid}", App.GlobalData.RemoteServer);
            var first = $"server_of_{number}";
            if (!App.LocalStorage.HasKey(first))
                App.LocalStorage.SetString(first, server);
            return App.LocalStorage.GetString(first) == server ? number : $"{number}@{server}";
        }
    }

    static State Kept => Stage.Current.Single<State>();

    sealed class State
    {
        public bool LoginSuccess;
        public int Uid,
            Homeid;
    }
}
