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
    /// <summary>The kind of room that the player was in last.</summary>
    public HomeType LastHomeType;

    public HomeType LastPlayHomeType
    {
        get => (HomeType)App.LocalStorage.GetInt(LocalStorageKey.LastPlayHomeType2, 1);
        set => App.LocalStorage.SetInt(LocalStorageKey.LastPlayHomeType2, (int)value);
    }
}

public abstract class NewHallMainWindow : BaseWindow { public BeanHomeInfo? data; }
public sealed class HallModel : BaseModel
{
    public bool isAttemptToFriendRoom;

    /// <summary>The last whole state of a table.</summary>
    public Res_Home_Reload? home_reload;
    public static void UpdateHallLeftBtnIDDict(string order) => NotThereYet.Tell("HallModel.UpdateHallLeftBtnIDDict");
}

public sealed class HallController : BaseController;
public sealed class HallScene : BaseScene { public override SceneConst GetSceneKey() => SceneConst.Hall; }
public sealed class SelectAvatarWindow : BaseWindow { public void ChangeAvatar(string path) { } }
public sealed class CreateFriendRoomWindow : BaseWindow { public void SendMsg(bool located) { } }
public sealed class RoleInfoManager : Singleton<RoleInfoManager> { public bool IsMyRoleInfo() => true; public void UpdateFriendScoreInfo(string res) => NotThereYet.Tell("RoleInfoManager.UpdateFriendScoreInfo"); }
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
    public void HomeReload(Res_Home_Reload answer) => NotThereYet.Tell("LevelManager.HomeReload");
    public int CurLevel { get; private set; }
    public void SetCurLevel(int level) => CurLevel = level;
}

public sealed class QuickStartNewMgr : Singleton<QuickStartNewMgr>
{
    public int shopId, appShopId, serverId, gameType;
    public GoldEnterType enterType;

    /// <summary>The next choice of a room takes the cheapest.</summary>
    public bool isGetMiniConfig;

    /// <summary>Coins that are being bought to play at once.</summary>
    public long GetGoldNum;
    public void OnGetGoldCb(int code, int item, object? data) => GetGoldNum = 0;
    public void QuickStart() => NotThereYet.Tell("QuickStartNewMgr.QuickStart");
    public bool CheckEnterGold() => false;
    public void reset(bool keepShop) => (gameType, serverId, enterType) = (0, 0, GoldEnterType.None);

    /// <summary>The rooms without those above the highest level.</summary>
    public BeanHomeInfo CutHomeConfig(BeanHomeInfo rooms)
    {
        rooms.homeList?.RemoveAll(room => room.level > 6);
        return rooms;
    }

    public void HallQuickStart(CategoryInfo category, bool IsNewLogic) => NotThereYet.Tell("QuickStartNewMgr.HallQuickStart");
}

/// <summary>From where a coin match is entered.</summary>
public enum GoldEnterType { None, Hall, NextRound = 4 }

public static class CreateRoomConst
{
    /// <summary>The text colour of an option: chosen when odd.</summary>
    public static Colour GetColor(int select) => App.DisplayUtils.GetColor(select % 2 != 0 ? "#CC7014" : "#395180");
}
