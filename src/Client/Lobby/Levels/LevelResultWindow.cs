/*
 * Presents a finished level from the result passed to Open: a total above 0 counts as a win and
 * gets a points table, anything else lists the goals next to what was reached. UpdateView fills
 * the matching half, then ShowEffect hides both contents and reveals one after a delay. The stored
 * result also tells the buttons which level to repeat or follow, and a start has to pass both the
 * stamina check and TakePress.
 */
using System.Collections;

namespace Lumora.Client.Lobby;

/// <summary>The end of a level: the points of a win, or which goals were missed.</summary>
public sealed class LevelResultWindow : BaseWindow
{
    const float RowHeight = 50,
        RowMiddle = 300,
        GoalSpacing = 150,
        WinDelay = 0.2f,
        LoseDelay = 1.7f,
        LoseFadeTime = 1;

    /// <summary>Seconds in which a second press is ignored: each start costs stamina.</summary>
    const float PressPause = 2;

    public SceneObject winNode = null!,
        loseNode = null!,
        winContent = null!,
        newRecord = null!,
        passAllNode = null!,
        winNextBtn = null!;
    public CanvasGroup loseContent = null!;
    public Transform scrollContent = null!;
    public Text titleText = null!;
    public LevelResultWinLabel scoreLabel = null!;
    public Template rowTemplate = null!;
    public GoalSlot[] loseItems = [];

    readonly List<LevelResultWinLabel> detailLabels = [];
    Bean_Desk_LevelResultInfo? data;
    Routine? fadeCorutine;
    Sequence? reveal;
    float nextPress;

    static LevelManager Levels => App.LevelManager;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        if (Args(datas).Require(0, out Bean_Desk_LevelResultInfo? result))
        {
            data = result;
            UpdateView(result);
        }
        // Asked even when no result came, since OnNext and OnRetry decide by the stamina held in
        // powerInfo.
        Levels.InitLevelInfo();
    }

    public override void OnCloseBkg() { }

    void UpdateView(Bean_Desk_LevelResultInfo result)
    {
        var won = result.TotalPoint > 0;
        titleText.Value = $"第{result.DoingLevel}关";
        winNode.SetActive(won);
        loseNode.SetActive(!won);
        if (won)
            ShowWin(result);
        else
            ShowLose(result);
        ShowEffect(won);
    }

    void ShowWin(Bean_Desk_LevelResultInfo result)
    {
        var last = result.DoingLevel == Levels.GetMaxLevel();
        passAllNode.SetActive(last);
        winNextBtn.SetActive(!last);
        // ScoreToBeat was taken when the attempt began, so storing the new score below does not
        // alter this comparison.
        var record = Levels.ScoreToBeat < result.TotalPoint;
        newRecord.SetActive(record);
        if (record)
            Levels.levelInfo.SetLevelScore(result.DoingLevel, result.TotalPoint);

        var unit = result.DoingLevel * 10; // points for each multiple
        // At level 3 the unit is 30, so a total of 240 shows as 8 multiples. A unit of 0 would
        // divide by zero, hence the test.
        scoreLabel.SetData(0, ["本局总共:", $"+{(unit > 0 ? result.TotalPoint / unit : 0)}倍", $"{result.TotalPoint}分"]);
        (string Name, int Multiple)[] rows =
        [
            .. result.YakuList.Select(fan => (App.StringUtils.GetFanDes(fan.Key), fan.Value)),
            .. result
                .KongResult.GroupBy(kong => kong.KongType)
                .Select(kongs => ($"{App.StringUtils.GetKongDes(kongs.Key)}x{kongs.Count()}", kongs.Sum(kong => kong.Multi))),
        ];
        // Row labels are only added and then reused; the loop below hides the surplus when a later
        // result has fewer rows.
        while (detailLabels.Count < rows.Length)
            detailLabels.Add(rowTemplate.Instantiate<LevelResultWinLabel>(scrollContent));
        scrollContent.Height = (rows.Length + 1) * RowHeight - 1;
        for (var i = 0; i < detailLabels.Count; i++)
        {
            detailLabels[i].Object.SetActive(i < rows.Length);
            if (i >= rows.Length)
                continue;
            // Index 0 belongs to the total line, so the rows count from 1 and the first one gets
            // the shaded background.
            detailLabels[i].SetData(i + 1, [rows[i].Name, $"+{rows[i].Multiple}倍", $"{rows[i].Multiple * unit}分"]);
            // The position is the row's middle, measured downwards: -25 for the first row, -75 for
            // the second.
            detailLabels[i].Transform.AnchoredPosition = new(RowMiddle, (i + 0.5f) * -RowHeight);
        }
    }

    void ShowLose(Bean_Desk_LevelResultInfo result)
    {
        var goals = LevelInfo.ConvertCondition(result.ConfigCondition);
        GoalSlot.ShowAll(loseItems, goals, GoalSpacing, LevelInfo.ConvertCondition(result.LevelResult));
    }

    void ShowEffect(bool isWin)
    {
        // A reveal or fade left from an earlier result could otherwise show its content over this
        // one.
        reveal?.Kill();
        fadeCorutine?.Stop();
        winContent.SetActive(false);
        loseContent.Object.SetActive(false);
        reveal = Stage
            .Tweens.Sequence()
            .AppendInterval(isWin ? WinDelay : LoseDelay)
            .AppendCallback(() =>
            {
                if (isWin)
                    winContent.SetActive(true);
                else
                    fadeCorutine = StartRoutine(StartFade(loseContent, LoseFadeTime));
            });
        AddSequence(reveal);
    }

    IEnumerator StartFade(CanvasGroup node, float fadeTime)
    {
        node.Object.SetActive(true);
        for (var elapsed = 0f; elapsed < fadeTime; elapsed += Stage.Clock.DeltaTime)
        {
            node.Alpha = elapsed / fadeTime;
            yield return null;
        }
        // The loop ends before the quotient reaches 1, so full opacity is set here.
        node.Alpha = 1;
    }

    void OnNext()
    {
        // Without stamina the check itself opens the stamina window, and this one makes way for
        // it.
        if (!Levels.CheckLifeEnough())
            App.WindowManager.HideWindow(WindowConst.LevelResultWindow);
        else if (data != null && TakePress())
            Levels.OpenLevel(data.DoingLevel + 1);
    }

    void OnRetry()
    {
        // TakePress comes last because it starts the pause; a press refused for another reason
        // must not use it up.
        if (Levels.CheckLifeEnough() && data != null && TakePress())
            Levels.StartLevel(data.DoingLevel);
    }

    void OnBack() => App.SceneController.EnterHall();

    bool TakePress()
    {
        if (Stage.Clock.Time < nextPress)
            return false;
        nextPress = Stage.Clock.Time + PressPause;
        return true;
    }
}
