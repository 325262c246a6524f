/*
 * Prepares the start of a level: Open fills in the number, best score and goals, and OnStartLevel
 * checks stamina before entering. With the hall view present, a heart flies first and its callback
 * enters the level; isLock blocks closing and further starts until then.
 */
namespace Lumora.Client.Lobby;

/// <summary>Shows a level's goals and best score before it is started.</summary>
public sealed class LevelTargetWindow : BaseWindow
{
    public Text levelLabel = null!,
        bestScore = null!;
    public SceneObject scoreNode = null!;
    public GoalSlot[] showItems = [];
    public LevelFlyHeart heart = null!;

    int curLevel;

    /// <summary>The heart is flying, and the level starts when it lands.</summary>
    bool isLock;

    public override void Open(object?[] datas)
    {
        isLock = false;
        curLevel = Args(datas).Optional(0, curLevel);
        var info = App.LevelManager.levelInfo;
        var best = info.GetLevelScore(curLevel);
        // GetLevelScore gives 0 for a level without a score, which hides the score.
        scoreNode.SetActive(best >= 1);
        bestScore.Value = best.ToString();
        levelLabel.Value = curLevel.ToString();
        var goals = info.GetLevelTargets(curLevel) ?? [];
        GoalSlot.ShowAll(showItems, goals, spacing: goals.Count == 2 ? 200 : 150);
        base.Open(datas);
    }

    public override void OnClickClose()
    {
        if (!isLock)
            base.OnClickClose();
    }

    public override void OnCloseBkg()
    {
        if (!isLock)
            base.OnCloseBkg();
    }

    void OnStartLevel()
    {
        if (isLock)
            return;
        if (!App.LevelManager.CheckLifeEnough())
        {
            App.WindowManager.HideWindow(WindowConst.LevelTargetWindow);
            return;
        }
        if (App.ViewManager.GetView<HallView>(ViewConst.Hall) is not { } older)
        {
            App.SceneController.EnterLevel(curLevel);
            return;
        }
        isLock = true;
        heart.Object.SetActive(true);
        // ShowEffect places the heart by local position and reads startPos at once, so the hall
        // heart's position must be converted to the parent's space beforehand.
        heart.startPos = heart.Transform.Parent!.ToLocal(older.heartObj.Transform.Position);
        heart.ShowEffect(() =>
        {
            isLock = false;
            App.SceneController.EnterLevel(curLevel);
            Statistic.HallEnterLevel(curLevel.ToString());
        });
    }
}
