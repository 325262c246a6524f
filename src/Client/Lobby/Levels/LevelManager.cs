namespace Lumora.Client.Lobby;

/// <summary>State of the level mode: progress, goals and stamina as the level server last sent them.</summary>
public sealed class LevelManager : Singleton<LevelManager>
{
    public readonly PowerInfo powerInfo = new();
    public readonly LevelInfo levelInfo = new();

    /// <summary>What the running attempt has reached; the goal board is redrawn from it.</summary>
    public Bean_Desk_LevelCondition? reloadCondition;

    /// <summary>The player has asked for a level's goals, which lead him there.</summary>
    Press? goalsPress;

    int curLevel;
    bool hasSetMaxLevel;

    public LevelManager() => App.MessageCenter.AddListener(SocketMsg.SocketLevelInfo, OnLevelInfo);

    /// <summary>The template of the seats' call animations, loaded before a coin match is entered.</summary>
    public Template? AnimationSpine { get; set; }

    /// <summary>Asks for stamina and progress. Only a level server is asked.</summary>
    public void InitLevelInfo()
    {
        MahjongSocketCmd.ReqPlayerPowerInfo();
        MahjongSocketCmd.ReqLevelInfo(0);
    }

    /// <summary>Shows a level's goals in the lobby, or starts it from the table.</summary>
    public void OpenLevel(int level) => Press.Ask(ref goalsPress, () => MahjongSocketCmd.ReqLevelInfo(level));

    public int GetFarestLevel() => levelInfo.GetFarestLevel();

    public int GetMaxLevel() => GlobalConst.MaxLevel;

    public int GetCurLevel() => curLevel;

    /// <summary>A new attempt has reached nothing yet.</summary>
    public void SetCurLevel(int level) => (curLevel, reloadCondition, ScoreToBeat) = (level, null, levelInfo.GetLevelScore(level));

    /// <summary>The best score in the level at the beginning of the running attempt.</summary>
    public int ScoreToBeat { get; private set; }

    public void StartLevel(int level)
    {
        SetCurLevel(level);
        MahjongSocketCmd.ReqStartLevel(level);
    }

    public void HomeReload(Res_Home_Reload reload)
    {
        if (reload.DoingLevel != 0)
        {
            if (reload.ConfigCondition is { } goals)
                levelInfo.AddCondition(goals);
            if (reload.LevelInfo is { } progress)
                levelInfo.SetLevelInfo(progress);
            SetCurLevel(reload.DoingLevel);
        }
        reloadCondition = reload.LevelProgress;
    }

    /// <summary>Whether a level can be started; if not, the stamina window opens.</summary>
    public bool CheckLifeEnough()
    {
        if (powerInfo.GetNowPower() > 0)
            return true;
        OnLifeNotEnough();
        return false;
    }

    public void OnLifeNotEnough() => App.WindowManager.Open(WindowConst.GetLifeWindow);

    /// <summary>The sprite of a goal's icon.</summary>
    public static string GetLosMark(TargetType type) =>
        type switch
        {
            TargetType.Chi => "SettlementIcon_09",
            TargetType.Peng => "SettlementIcon_08",
            TargetType.Gang => "SettlementIcon_10",
            TargetType.Que => "SettlementIcon_12",
            TargetType.WuZi => "SettlementIcon_03",
            TargetType.Fan => "SettlementIcon_13",
            TargetType.HuPoint => "SettlementIcon_11",
            TargetType.Hu => "SettlementIcon_01",
            _ => "",
        };

    void OnLevelInfo(object? message)
    {
        if (message is not PbMessage { ResStageLevelInfo: { } answer })
            return;
        levelInfo.UpdateLevelInfo(answer);
        if (!hasSetMaxLevel)
            (hasSetMaxLevel, curLevel) = (true, GetFarestLevel());
        if (answer.Condition is { } goals && goalsPress?.Take() != false)
        {
            var scene = App.SceneController.GetCurSceneKey();
            if (scene == SceneConst.Hall)
                App.WindowManager.Open(WindowConst.LevelTargetWindow, goals.Level);
            else if (scene == SceneConst.Game)
                App.SceneController.EnterLevel(goals.Level);
        }
        App.MessageCenter.Dispatch(EventConst.UpdateLevelInfo);
    }
}
