namespace Lumora.Client.Helpers;

/// <summary>
/// Helpers shared by all features. This file holds their state, which is kept per running game so that two games in one process stay
/// apart.
/// </summary>
public static partial class GameUtils
{
    public const long EARTH_RADIUS = 6378137;

    /// <summary>The shop item of the last real-money order.</summary>
    public static JsonNode? product
    {
        get => Kept.Product;
        set => Kept.Product = value;
    }

    /// <summary>The pending room entry; it runs once the client is connected to a suitable server.</summary>
    public static Action? connectFunc
    {
        get => Kept.Connect;
        set => Kept.Connect = value;
    }
    public static Action? ClubConnectFunc
    {
        get => Kept.ClubConnect;
        set => Kept.ClubConnect = value;
    }

    /// <summary>Runs once, when the table has opened.</summary>
    public static Action? enterGameFunc
    {
        get => Kept.EnterGame;
        set => Kept.EnterGame = value;
    }
    public static Action<bool>? authLocationDelegate
    {
        get => Kept.AuthLocation;
        set => Kept.AuthLocation = value;
    }

    public static bool handCardIsPressed
    {
        get => Kept.HandCardIsPressed;
        set => Kept.HandCardIsPressed = value;
    }

    /// <summary>Whose options the room-creation form shows.</summary>
    public static GameType creatingGameType
    {
        get => Kept.CreatingGameType;
        set => Kept.CreatingGameType = value;
    }

    /// <summary>The game type that the room-creation window opens for.</summary>
    public static GameType gameType
    {
        get => Kept.GameType;
        set => Kept.GameType = value;
    }
    public static bool isSetPlayMode
    {
        get => Kept.IsSetPlayMode;
        set => Kept.IsSetPlayMode = value;
    }

    /// <summary>The replay being watched, from which the lobby leads back to the records.</summary>
    public static ReplayInfo? selectReplayInfo
    {
        get => App.HistoryRecordManager.ReplayReturn.Round;
        set => App.HistoryRecordManager.ReplayReturn.Round = value;
    }

    [CalledByPatches]
    public static object? replayInfoFromQun
    {
        get => Kept.ReplayInfoFromQun;
        set => Kept.ReplayInfoFromQun = value;
    }
    public static bool showFrontHandGhost
    {
        get => Kept.ShowFrontHandGhost;
        set => Kept.ShowFrontHandGhost = value;
    }

    /// <summary>The launch configuration asks for greyscale.</summary>
    public static bool Gray
    {
        get => Kept.Gray;
        set => Kept.Gray = value;
    }

    /// <summary>Configurations come over the socket.</summary>
    public static bool useSocketConfig
    {
        get => Kept.UseSocketConfig;
        set => Kept.UseSocketConfig = value;
    }

    [CalledByPatches]
    public static bool GPSMapNewShowed
    {
        get => Kept.MapShowed;
        set => Kept.MapShowed = value;
    }
    public static bool checkCzmjFanBubble
    {
        get => Kept.CheckFanBubble;
        set => Kept.CheckFanBubble = value;
    }

    /// <summary>The friend room last asked for.</summary>
    public static int roomId
    {
        get => Kept.RoomId;
        set => Kept.RoomId = value;
    }

    /// <summary>Server time of the last round's end, in milliseconds.</summary>
    public static long roundEndTime
    {
        get => Kept.RoundEndTime;
        set => Kept.RoundEndTime = value;
    }
    public static Dictionary<string, List<int>> extendRoundCfg => Kept.ExtendRoundCfg;

    /// <summary>The game came to the front before a player had signed in; a copied invitation may wait.</summary>
    [CalledByPatches]
    public static bool WaitForJoinRoom
    {
        get => Kept.WaitForJoinRoom;
        set => Kept.WaitForJoinRoom = value;
    }
    public static bool AutoExchange
    {
        get => Kept.AutoExchange;
        set => Kept.AutoExchange = value;
    }
    public static bool openFriendRoom
    {
        get => Kept.OpenFriendRoom;
        set => Kept.OpenFriendRoom = value;
    }
    public static bool friendRoomIsOpen
    {
        get => Kept.FriendRoomIsOpen;
        set => Kept.FriendRoomIsOpen = value;
    }

    static State Kept => Stage.Current.Single<State>();

    sealed class State
    {
        public JsonNode? Product;
        public Action? Connect,
            ClubConnect,
            EnterGame;
        public Action<bool>? AuthLocation;
        public object? ReplayInfoFromQun;
        public GameType CreatingGameType,
            GameType;
        public bool HandCardIsPressed,
            IsSetPlayMode,
            Gray,
            UseSocketConfig,
            MapShowed,
            CheckFanBubble,
            WaitForJoinRoom,
            AutoExchange,
            FriendRoomIsOpen;
        public bool ShowFrontHandGhost = true,
            OpenFriendRoom = true;
        public int RoomId;
        public long RoundEndTime,
            LastDataErrorTime;
        public readonly Dictionary<string, object?> Temp = [];
        public readonly Dictionary<string, List<int>> ExtendRoundCfg = [];
    }
}
