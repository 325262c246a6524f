using System.Globalization;

namespace Lumora.Client.Platform;

/// <summary>The link by which the player came into the game: a room to join, or who has invited him.</summary>
public static partial class PlatformUtils
{
    const string Room = "roomId";

    /// <summary>The link's values; all are texts but the room. A link is outside input: what does not parse counts as absent.</summary>
    public static Dictionary<string, object> runParam
    {
        get => Kept.LaunchValues;
        set => Kept.LaunchValues = value;
    }

    /// <summary>Replaces the launch parameters with those of a link.</summary>
    public static void SetLaunchLink(string link)
    {
        runParam = ShareUtils.GetShareQuery(link);
        if (!runParam.Remove(Room, out var text))
            return;
        if (int.TryParse(text.ToString(), NumberStyles.Integer, CultureInfo.InvariantCulture, out var room))
            SetFriendRoomId(room);
    }

    public static void SetFriendRoomId(int id) => runParam[Room] = id;

    /// <summary>The friend room to join, or -1.</summary>
    public static int GetFriendRoomId() => runParam.GetValueOrDefault(Room) is int room ? room : -1;

    public static void ResetFriendRoomId()
    {
        runParam = [];
        Log.Debug("清除启动参数");
    }

    public static int GetInviterId() => (int)Number("inviteId", int.MinValue, int.MaxValue);

    [CalledByPatches]
    public static int GetClubInviteId() => (int)Number("clubId", int.MinValue, int.MaxValue);

    [CalledByPatches]
    public static long GetInviteTime() => Number("inviteTime", long.MinValue, long.MaxValue);

    [CalledByPatches]
    public static string GetInviterName() => Words("nickname");

    [CalledByPatches]
    public static string GetClubInviteName() => Words("clubName");

    [CalledByPatches]
    public static bool GetIsClubOwner() => bool.TryParse(Words("isClubOwner"), out var owner) && owner;

    static string Words(string key) => runParam.GetValueOrDefault(key) as string ?? "";

    static long Number(string key, long least, long most) =>
        long.TryParse(Words(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) && value >= least && value <= most
            ? value
            : -1;
}
