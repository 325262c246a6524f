namespace Lumora.Client.TableUi;

/// <summary>The level's number and goals at the table, each ticked once it is reached.</summary>
public sealed class GameTargetBoard : BaseBehaviour
{
    public SceneObject board = null!;
    public Text levelLabel = null!;
    public Text[] targetLabels = [];
    public SceneObject[] corrects = [];

    static LevelManager Levels => App.LevelManager;

    protected override void OnCreate()
    {
        Redraw();
        Listen(SocketMsg.SocketLevelProgress, OnUpdateProgress);
        Listen(SocketMsg.SocketDeskRoundEndInfo, OnRoundEnd);
        // The next level and a retry begin at the same table.
        Listen(SocketMsg.SocketGameReadyGo, _ => Redraw());
    }

    public void UpdateContent(Bean_Desk_LevelCondition? condition)
    {
        var level = Levels.GetCurLevel();
        var goals = Levels.levelInfo.GetLevelTargets(level) ?? [];
        var progress = LevelInfo.ConvertCondition(condition);
        levelLabel.Value = level.ToString();
        levelLabel.FontSize = level < 100 ? 60 : 40; // a third digit needs room, as do the longer goals below
        for (var i = 0; i < targetLabels.Length; i++)
        {
            var label = targetLabels[i];
            label.Transform.Parent!.Object.SetActive(i < goals.Count);
            corrects[i].SetActive(i < goals.Count && LevelInfo.IsReached(goals[i], progress));
            if (i >= goals.Count)
                continue;
            label.Value = LevelInfo.GetTargetString(goals[i]);
            label.FontSize = label.Value.Length switch
            {
                6 => 20,
                5 => 22,
                _ => 24,
            };
        }
    }

    /// <summary>Also stores the progress, so that redrawing the table keeps the ticks.</summary>
    public void UpdateCondition(Bean_Desk_LevelCondition? condition)
    {
        Levels.reloadCondition = condition;
        UpdateContent(condition);
    }

    void OnUpdateProgress(object? msg) => UpdateCondition((msg as PbMessage)?.PushLevelProgress?.LevelProgress);

    void OnRoundEnd(object? msg)
    {
        if ((msg as PbMessage)?.PushDeskRoundEndInfo?.BeanDeskLevelResultInfo is { } result)
            UpdateCondition(result.LevelResult);
    }

    void Redraw()
    {
        board.SetActive(TableNow.IsLevel && !TableNow.IsReplay);
        UpdateContent(Levels.reloadCondition);
    }
}
