// What other features already call here. Each class leaves this file when it is built.
namespace Lumora.Client.Lobby;

public enum RecordBackType
{
    None,
    HistoryRecord,
    RoleInfo,
    Club,
    FriendRoom,
}

public sealed class HistoryRecordManager : Singleton<HistoryRecordManager>
{
    /// <summary>The kind of room that the player was in last.</summary>
    public HomeType LastHomeType;

    /// <summary>Where a replay was opened from, to come back there.</summary>
    public RecordBackType recordType;

    /// <summary>A record's detail was open.</summary>
    public bool ShowRecordDetail;

    public HomeType LastPlayHomeType
    {
        get => (HomeType)App.LocalStorage.GetInt(LocalStorageKey.LastPlayHomeType2, 1);
        set => App.LocalStorage.SetInt(LocalStorageKey.LastPlayHomeType2, (int)value);
    }
}

public sealed class SelectAvatarWindow : BaseWindow
{
    public void ChangeAvatar(string path) { }
}

public sealed class CreateFriendRoomWindow : BaseWindow
{
    public void SendMsg(bool located) { }
}

public enum RoleInfoScene
{
    None,
}

public sealed class RoleInfoManager : Singleton<RoleInfoManager>
{
    public void OpenRoleInfo(long uid, RoleInfoScene scene) => App.WindowManager.Open(WindowConst.RoleInfoWindow, uid);

    public bool IsMyRoleInfo() => true;

    public void UpdateFriendScoreInfo(string res) => NotThereYet.Tell("RoleInfoManager.UpdateFriendScoreInfo");
}

public sealed class RecordManager : Singleton<RecordManager>
{
    public long recordTime;
}

public sealed class ScoreInfo
{
    public long uid;
    public int deskType,
        category,
        roundCount,
        winCount,
        loseCount,
        maxFan,
        fanId,
        winCard;
    public string ghost = "",
        cardList = "";
}

/// <summary>One option of the room-creation form.</summary>
public abstract class CreateRoomConfig
{
    public abstract string GetSourceKey();
    public abstract int GetValue();
    public abstract void SetConfigValue(
        Bean_Stage_HomeCreate_Basic_Rule ruleConfig,
        Dictionary<int, int> fanConfig,
        JsonObject saveRuleConfig
    );
}

public sealed class LevelManager : Singleton<LevelManager>
{
    public void InitLevelInfo() => NotThereYet.Tell("LevelManager.InitLevelInfo");

    public void HomeReload(Res_Home_Reload answer) => NotThereYet.Tell("LevelManager.HomeReload");

    public int CurLevel { get; private set; }

    public void SetCurLevel(int level) => CurLevel = level;
}

public static class CreateRoomConst
{
    /// <summary>The text colour of an option: chosen when odd.</summary>
    public static Colour GetColor(int select) => App.DisplayUtils.GetColor(select % 2 != 0 ? "#CC7014" : "#395180");
}

/// <summary>What is known of the opponents: the card of a player shows it.</summary>
public sealed class RobotInfoManager : Singleton<RobotInfoManager>
{
    public void ReqRobotRecordInfo(long id1, long id2, long id3) => NotThereYet.Tell("RobotInfoManager.ReqRobotRecordInfo");
}
