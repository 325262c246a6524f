/*
 * Shows the total in one of three ways: blank while it is unknown, question marks with a button
 * while it is locked, or as a signed number. RecordsView calls Init first, since the handlers read
 * the source through it, and Reset when it loads other days. The server's answers run through
 * OnTotalScoreInfo, which stores the permissions and draws from them. A watched video only sends
 * the unlock request; the display changes once an answer brings the new permissions.
 */
namespace Lumora.Client.Lobby;

/// <summary>The total points of the chosen days. They are hidden until a video has been watched for that day, except from members.</summary>
public sealed class TotalScoreView : BaseBehaviour
{
    /// <summary>After a video has unlocked a day, presses are ignored for so long.</summary>
    public const int VideoPauseMs = 2000;

    const int UnlockSeconds = 43200;
    const float ShinePeriod = 2,
        RevealDelay = 0.25f;

    /// <summary>Whether it lies on ivory paper, and not on jade.</summary>
    public bool onIvory;

    public Text totalScore = null!;
    public SceneObject totalScoreVideoBtn = null!;

    /// <summary>The shine on the button, and the sparkle over a total that was just unlocked.</summary>
    public Figure totalScoreBtnEff = null!,
        totalScoreTxtEff = null!;

    RecordsView view = null!;
    /// <summary>
    /// Permissions by day key from the last accepted answer, null before the first. Reset keeps
    /// them, so that the next answer can be compared with them.
    /// </summary>
    JsonNode? totalScoreInfo;
    long lastVideoTime;

    public void Init(RecordsView owner)
    {
        view = owner;
        foreach (
            var answer in (string[])[HttpMsg.REQ_TOTAL_SCORE_INFO, HttpMsg.REQ_UNLOCK_TOTAL_SCORE_INFO, HttpMsg.LONG_RECORD_TOTAL_SCORE]
        )
            Listen(answer, OnTotalScoreInfo);
    }

    /// <summary>Nothing is known yet of the chosen days.</summary>
    public void Reset()
    {
        // Must come first: each Reset adds an endless loop, which would otherwise pile up, and a
        // reveal still waiting would write its total over the blank text.
        ClearSequences();
        totalScore.Value = "";
        totalScoreVideoBtn.SetActive(false);
        totalScoreTxtEff.Object.SetActive(false);
        // The loop also runs while the button is hidden; its callback checks for that.
        AddSequence(Stage.Tweens.Sequence().AppendInterval(ShinePeriod).AppendCallback(PlayTotalScoreBtnEff).Loop());
    }

    /// <summary>Unlocks a day's total on the server, after its video.</summary>
    public static void Unlock(string key)
    {
        Statistic.TotalScoreVideo(watched: true);
        MahjongHttpCmd.UnlockTotalScore(key, UnlockSeconds, 0);
    }

    public static void VideoFailed() => Statistic.TotalScoreVideo(watched: false);

    void PlayTotalScoreBtnEff()
    {
        if (totalScoreBtnEff.Object.Active)
            totalScoreBtnEff.Play("animation");
    }

    void OnTotalScoreInfo(object? body)
    {
        var answer = Json.Parse(body);
        if (!GameUtils.CheckHttpResData(answer) || answer.Get("data").Get("videoRecordInfo").Get("datePermission") is not { } permitted)
            return;
        var key = view.Source.Days.Index2Key();
        // Compared before the field is overwritten. A key that goes from false to true gets the
        // sparkle; on the first answer there is nothing to compare, so a day that was already open
        // appears without it.
        var justUnlocked = totalScoreInfo != null && !totalScoreInfo.Bool(key) && permitted.Bool(key);
        totalScoreInfo = permitted;
        RenderTotalScore(key, justUnlocked);
    }

    void RenderTotalScore(string key, bool justUnlocked)
    {
        // With no matches there is nothing to unlock, so a count of 0 is never locked.
        var locked = view.Source.TotalCount > 0 && !App.HyManager.GetIsHy() && !totalScoreInfo.Bool(key);
        totalScoreVideoBtn.SetActive(locked && view.Source.Total != null);
        if (view.Source.Total == null)
            totalScore.Value = "";
        else if (locked)
        {
            (totalScore.Value, totalScore.Colour) = ("???", ColourOf(Meaning.Highlight));
            PlayTotalScoreBtnEff();
        }
        else if (!justUnlocked)
            ShowTotalScore();
        else
        {
            totalScoreTxtEff.Object.SetActive(true);
            totalScoreTxtEff.Play("animation");
            // The number appears 0.25 seconds into the sparkle, which is hidden after its own
            // length. AddSequence lets Reset cancel both steps.
            AddSequence(
                Stage
                    .Tweens.Sequence()
                    .AppendInterval(RevealDelay)
                    .Set(ShowTotalScore)
                    .AppendInterval(totalScoreTxtEff.Length)
                    .Set(TotalScoreEffOK)
            );
        }
    }

    void TotalScoreEffOK() => totalScoreTxtEff.Object.SetActive(false);

    void ShowTotalScore()
    {
        var points = view.Source.Total ?? 0;
        (totalScore.Value, totalScore.Colour) = (MatchCaption.Signed(points), ColourOf(MeaningOf(points)));
    }

    Colour ColourOf(Meaning meaning) => onIvory ? meaning.OnIvory() : meaning.OnDark();

    void OnTotalScoreVideo()
    {
        Statistic.RecordsClick(Statistic.RecordsButton.TotalScore, view.IsInProfile);
        if (PlayerInfoMgr.Instance.GetServerTime() - lastVideoTime < VideoPauseMs)
            return;
        // Taken at the press, so that the video unlocks this day even if another is chosen while
        // it plays.
        var key = view.Source.Days.Index2Key();
        if (App.AdManager.GetHasVideo())
            App.AdManager.ShowRewardVideo(Watched, VideoFailed);
        else
            Watched();

        void Watched()
        {
            Unlock(key);
            lastVideoTime = PlayerInfoMgr.Instance.GetServerTime();
        }
    }
}
