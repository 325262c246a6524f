// What other features already call here. Each class leaves this file when it is built.
namespace Lumora.Client.Lobby;

public abstract class NewHallView : BaseView
{
    public override ViewConst GetViewKey() => ViewConst.Hall;
    public void HideMore() { }
}

public sealed class HistoryRecordManager : Singleton<HistoryRecordManager>
{
    public HomeType LastPlayHomeType => (HomeType)App.LocalStorage.GetInt(LocalStorageKey.LastPlayHomeType2, 1);
}

public sealed class LevelManager : Singleton<LevelManager>
{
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
