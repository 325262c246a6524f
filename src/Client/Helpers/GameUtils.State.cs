namespace Lumora.Client.Helpers;

/// <summary>
/// Helpers shared by all features. This file holds their state, which is kept per running game so that two games in one process stay
/// apart.
/// </summary>
public static partial class GameUtils
{
    /// <summary>The shop item of the last real-money order.</summary>
    public static ref JsonNode? product => ref Kept.Product;

    /// <summary>The pending room entry; it runs once the client is connected to a suitable server.</summary>
    public static ref Action? connectFunc => ref Kept.Connect;

    /// <summary>The same for a club's server. Only code patches set it.</summary>
    public static ref Action? ClubConnectFunc => ref Kept.ClubConnect;

    /// <summary>Runs once, when the table has opened.</summary>
    public static ref Action? enterGameFunc => ref Kept.EnterGame;

    /// <summary>Waits for the player's answer whether the game may know where he is.</summary>
    public static ref Action<bool>? authLocationDelegate => ref Kept.AuthLocation;

    /// <summary>The player holds a tile of his hand.</summary>
    public static ref bool handCardIsPressed => ref Kept.HandCardIsPressed;

    /// <summary>Whose options the room-creation form shows.</summary>
    public static ref GameType creatingGameType => ref Kept.CreatingGameType;

    /// <summary>The game type that the room-creation window opens for.</summary>
    public static ref GameType gameType => ref Kept.GameType;

    /// <summary>The form chooses the rules for a group's rooms, and opens none.</summary>
    public static ref bool isSetPlayMode => ref Kept.IsSetPlayMode;

    /// <summary>The replay being watched, from which the lobby leads back to the records.</summary>
    [CalledByPatches]
    public static ReplayInfo? selectReplayInfo
    {
        get => App.HistoryRecordManager.ReplayReturn.Round;
        set => App.HistoryRecordManager.ReplayReturn.Round = value;
    }

    /// <summary>A replay from a group's link.</summary>
    [CalledByPatches]
    public static ref object? replayInfoFromQun => ref Kept.ReplayInfoFromQun;

    /// <summary>Wild tiles in the hand carry their mark. At the start of a round they do once the wild tile has been shown.</summary>
    public static ref bool showFrontHandGhost => ref Kept.ShowFrontHandGhost;

    /// <summary>The launch configuration asks for greyscale.</summary>
    public static ref bool Gray => ref Kept.Gray;

    /// <summary>Configurations come over the socket.</summary>
    public static ref bool useSocketConfig => ref Kept.UseSocketConfig;

    /// <summary>The map of the location check has been open.</summary>
    [CalledByPatches]
    public static ref bool GPSMapNewShowed => ref Kept.MapShowed;

    /// <summary>The bubble that introduces the patterns of unlimited wins has been shown in this run.</summary>
    public static ref bool checkCzmjFanBubble => ref Kept.CheckFanBubble;

    /// <summary>The friend room last asked for.</summary>
    public static ref int roomId => ref Kept.RoomId;

    /// <summary>Server time of the last round's end, in milliseconds.</summary>
    public static ref long roundEndTime => ref Kept.RoundEndTime;

    /// <summary>By how many rounds a friend match can be extended, by the number of its server.</summary>
    public static Dictionary<string, List<int>> extendRoundCfg => Kept.ExtendRoundCfg;

    /// <summary>The game came to the front before a player had signed in; a copied invitation may wait.</summary>
    [CalledByPatches]
    public static ref bool WaitForJoinRoom => ref Kept.WaitForJoinRoom;

    /// <summary>What is bought now is exchanged at once for what the player needs.</summary>
    public static ref bool AutoExchange => ref Kept.AutoExchange;

    /// <summary>The next visit to the lobby may lead to the friend rooms, if the player comes from one.</summary>
    public static ref bool openFriendRoom => ref Kept.OpenFriendRoom;

    /// <summary>The window of the friend rooms is open.</summary>
    public static ref bool friendRoomIsOpen => ref Kept.FriendRoomIsOpen;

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
