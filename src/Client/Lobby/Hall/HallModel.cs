using System.Globalization;

namespace Lumora.Client.Lobby;

/// <summary>The activities at the left edge of the lobby, by the numbers that the server ranks them with.</summary>
public enum EHallLeftBtnID
{
    Carnival = 1,
    FreeGold,
    Sign,
    CarinivalTask,
    NoviceWelfare,
    Recharge,
    AppGuide,
    CoinVideo,
    OnlineReward,
    CustomService,
}

/// <summary>Events of the lobby; none carries anything.</summary>
public static class HallMsg
{
    public const string ENTER_TIME_WRONG = "ENTER_TIME_WRONG",
        ENTER_LOCKED = "ENTER_LOCKED",
        UPDATE_MAIL_TITLE = "UPDATE_MAIL_TITLE",
        UPDATE_WELFARE_DAILY_COUNT = "UPDATE_WELFARE_DAILY_COUNT",
        QUICK_START_GAME = "QUICK_START_GAME";
}

/// <summary>What the lobby knows from one visit to the next: who plays what, and which activities stand in which order.</summary>
public sealed class HallModel : BaseModel
{
    readonly Dictionary<EHallLeftBtnID, int> hallLeftBtnIDDict = [];

    /// <summary>The last whole state of a table.</summary>
    public Res_Home_Reload? home_reload;

    /// <summary>A room of a launch link is still to be joined, once the lobby stands.</summary>
    public bool isAttemptToFriendRoom;

    /// <summary>Players by game type, and by room of the type looked at last.</summary>
    public Push_Stage_TimerNotice? onlineAllData,
        onlineDetailData;

    public static HallModel? Current => App.ControllerManager.GetControllerModel<HallModel>(ControllerConst.Hall);

    public void SetOnlineNum(Push_Stage_TimerNotice notice)
    {
        if (notice.Category < 1)
            onlineAllData = notice;
        else
            onlineDetailData = notice;
    }

    /// <summary>Players of a game type; none before the server has counted.</summary>
    public int OnlineOf(GameType type) =>
        onlineAllData?.DeskTypePlayerNumMap is { } counts && counts.TryGetValue((int)type, out var count) ? count : 0;

    /// <summary>"3:1,2:2": the number of an activity and its rank. One that is not named does not show.</summary>
    public void UpdateHallLeftBtnIDDict(string? priorityStr)
    {
        if (string.IsNullOrEmpty(priorityStr))
            return;
        hallLeftBtnIDDict.Clear();
        foreach (var piece in priorityStr.Split(','))
        {
            var parts = piece.Split(':');
            if (parts.Length < 2)
                Log.Error("HallModel.UpdateHallLeftBtnIDDict Config is wrong!");
            else if (Number(parts[0], out var id) && Number(parts[1], out var rank))
                hallLeftBtnIDDict[(EHallLeftBtnID)id] = rank;
        }
        App.MessageCenter.Dispatch(EventConst.UpdateHallLeft);

        static bool Number(string text, out int value) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);
    }

    /// <summary>The lowest stands on top; what has no rank comes last.</summary>
    public int GetUpdateHallLeftBtnPriority(EHallLeftBtnID id) => hallLeftBtnIDDict.GetValueOrDefault(id, int.MaxValue);

    public bool IsLeftBtnActivate(EHallLeftBtnID id) => hallLeftBtnIDDict.ContainsKey(id);
}
