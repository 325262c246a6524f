namespace Lumora.Client.Lobby;

/// <summary>How far the player has come in the level mode, and the goals of the levels that the server has described.</summary>
public sealed class LevelInfo
{
    readonly Dictionary<int, Bean_Desk_LevelCondition> levelTargets = [];
    Bean_Desk_LevelInfo? data;

    public void UpdateLevelInfo(Res_Stage_Level_Info answer)
    {
        data = answer.LevelInfo ?? data;
        if (answer.Condition is { } goals)
            AddCondition(goals);
        else
            Log.Debug("not has Condition");
    }

    public void AddCondition(Bean_Desk_LevelCondition condition) => levelTargets[condition.Level] = condition;

    public void SetLevelInfo(Bean_Desk_LevelInfo info) => data = info;

    public Bean_Desk_LevelCondition? GetLevelTargetConditon(int level) => levelTargets.GetValueOrDefault(level);

    public int GetFarestLevel() => data?.CurLevel ?? 0;

    [CalledByPatches]
    public int GetTotalScore() => data?.TotalScore ?? 0;

    public int GetLevelScore(int level) => data?.LevelScore.GetValueOrDefault(level) ?? 0;

    /// <summary>Changes only a level that has a score; a first score comes from the server.</summary>
    public void SetLevelScore(int level, int score)
    {
        if (data != null && data.LevelScore.ContainsKey(level))
            data.LevelScore[level] = score;
    }

    public List<LevelTarget>? GetLevelTargets(int level) => GetLevelTargetConditon(level) is { } goals ? ConvertCondition(goals) : null;

    public static List<LevelTarget> ConvertCondition(Bean_Desk_LevelCondition? condition)
    {
        if (condition == null)
            return [];
        List<LevelTarget> all =
        [
            new(TargetType.Chi, condition.Chi),
            new(TargetType.Peng, condition.Peng),
            new(TargetType.Gang, condition.Gang),
            new(TargetType.Que, condition.Que),
            new(TargetType.WuZi, condition.Wuzi),
            new(TargetType.Fan, condition.Fan),
            new(TargetType.HuPoint, condition.HuPoint),
            new(TargetType.Hu, condition.Hu),
        ];
        return all.FindAll(target => target.targetCount > 0);
    }

    public static string GetTargetString(LevelTarget target) =>
        target.targetType switch
        {
            TargetType.Chi => $"吃{target.targetCount}次",
            TargetType.Peng => $"碰{target.targetCount}次",
            TargetType.Gang => $"杠{target.targetCount}次",
            TargetType.Que => "缺一门",
            TargetType.WuZi => "无字牌",
            TargetType.Fan => App.StringUtils.GetFanDes(target.targetCount),
            TargetType.HuPoint => $"赢{target.targetCount}倍",
            TargetType.Hu => "胡牌",
            _ => "",
        };

    /// <summary>
    /// Whether <paramref name="progress"/> meets the goal. A pattern goal holds an id, not an amount, so it must match exactly.
    /// </summary>
    public static bool IsReached(LevelTarget goal, List<LevelTarget> progress) =>
        progress.Exists(done =>
            done.targetType == goal.targetType
            && (goal.targetType == TargetType.Fan ? done.targetCount == goal.targetCount : done.targetCount >= goal.targetCount)
        );
}
