// What other features already call here. Each class leaves this file when it is built.
namespace Lumora.Client.Lobby;

public interface IHallView { void ReopenFromBack(); }

public abstract class NewHallView : BaseView
{
    /// <summary>The gift pack has been offered since the last login.</summary>
    public static bool hasOpenGift { get => Stage.Current.Single<Gift>().Opened; set => Stage.Current.Single<Gift>().Opened = value; }

    sealed class Gift { public bool Opened; }

    public override ViewConst GetViewKey() => ViewConst.Hall;
    public void HideMore() { }
}

public sealed class HistoryRecordManager : Singleton<HistoryRecordManager>
{
    public HomeType LastPlayHomeType => (HomeType)App.LocalStorage.GetInt(LocalStorageKey.LastPlayHomeType2, 1);
}

public abstract class NewHallMainWindow : BaseWindow { public BeanHomeInfo? data; }
public sealed class HallModel : BaseModel { public bool isAttemptToFriendRoom; }
public sealed class RoleInfoManager : Singleton<RoleInfoManager> { public void UpdateFriendScoreInfo(string res) => NotThereYet.Tell("RoleInfoManager.UpdateFriendScoreInfo"); }
public sealed class RecordManager : Singleton<RecordManager> { public long recordTime; }

public sealed class ScoreInfo
{
    public long uid;
    public int deskType, category, roundCount, winCount, loseCount, maxFan, fanId, winCard;
    public string ghost = "", cardList = "";
}

/// <summary>One option of the room-creation form.</summary>
public abstract class CreateRoomConfig
{
    public abstract string GetSourceKey();
    public abstract int GetValue();
    public abstract void SetConfigValue(Bean_Stage_HomeCreate_Basic_Rule ruleConfig, Dictionary<int, int> fanConfig, JsonObject saveRuleConfig);
}

public sealed class LevelManager : Singleton<LevelManager>
{
    public void InitLevelInfo() => NotThereYet.Tell("LevelManager.InitLevelInfo");
    public int CurLevel { get; private set; }
    public void SetCurLevel(int level) => CurLevel = level;
}

public sealed class QuickStartNewMgr : Singleton<QuickStartNewMgr>
{
    public int shopId, appShopId, serverId;
    public bool CheckEnterGold() => false;
}

public static class CreateRoomConst
{
    /// <summary>The text colour of an option: chosen when odd.</summary>
    public static Colour GetColor(int select) => App.DisplayUtils.GetColor(select % 2 != 0 ? "#CC7014" : "#395180");
}
