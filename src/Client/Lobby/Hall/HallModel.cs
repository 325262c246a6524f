using System.Globalization;

namespace Lumora.Client.Lobby;

/// <summary>Lobby state that outlives the scene: online counts and the ranking of the side icons.</summary>
public sealed class HallModel : BaseModel
{
    /// <summary>Games of two modes, which have one entry in the lobby.</summary>
    internal static readonly GameType[][] Families =
    [
        [GameType.Type100, GameType.TYPE_GUOHU100],
        [GameType.TypeTuiDaoHu, GameType.TypeHZTuiDaoHu],
        [GameType.TYPE_CRAZYMJ, GameType.TYPE_CRAZYMJ_BUXIPAI],
        [GameType.TYPE_HONGZHONGXUELIU, GameType.TYPE_HONGZHONGXUELIU_BXP],
    ];

    readonly Dictionary<EHallLeftBtnID, int> hallLeftBtnIDDict = [];

    /// <summary>The last table reload answer.</summary>
    public Res_Home_Reload? home_reload;

    /// <summary>A room from a launch link must be joined once the lobby is set up.</summary>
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

    /// <summary>Online count of a game in all its modes; 0 before the first push.</summary>
    public int OnlineOf(GameType type) =>
        onlineAllData?.DeskTypePlayerNumMap is { } counts
            ? (Families.FirstOrDefault(modes => modes.Contains(type)) ?? [type]).Sum(mode => counts.GetValueOrDefault((int)mode))
            : 0;

    /// <summary>"3:1,2:2": pairs of icon id and rank. An icon that is not listed stays hidden.</summary>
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

    /// <summary>Lower ranks come first; an unranked icon comes last.</summary>
    public int GetUpdateHallLeftBtnPriority(EHallLeftBtnID id) => hallLeftBtnIDDict.GetValueOrDefault(id, int.MaxValue);

    public bool IsLeftBtnActivate(EHallLeftBtnID id) => hallLeftBtnIDDict.ContainsKey(id);
}
