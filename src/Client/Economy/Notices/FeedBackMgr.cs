using System.Globalization;

namespace Lumora.Client.Economy;

/// <summary>Holds the server's feedback form and counts how many evaluations the player may still send today.</summary>
public sealed class FeedBackMgr : MonoSingleton<FeedBackMgr>
{
    const int LimitReached = 1610;

    readonly List<FeedbackSelectConfig> passiveConfig = [],
        positiveConfig = [];
    readonly List<string> starContext = [];
    string passiveText = "",
        positiveText = "";
    bool forceContent,
        openWhenKnown;

    /// <summary>After how many rounds the window opens by itself, and how many were played. Only patches count them.</summary>
    int roundLimit,
        roundCount;

    /// <summary>How many were sent on the day of <see cref="LastCommitTime"/>.</summary>
    int lastCount;

    public bool HasFeedbackConfig { get; private set; }
    public long LastCommitTime { get; private set; }

    /// <summary>How many evaluations the player has sent today.</summary>
    public int CommitCount => GameUtils.CheckIsAnotherDay(LastCommitTime, PlayerInfoMgr.ServerSeconds) ? 0 : lastCount;
    public int CommitLimit { get; private set; }

    /// <summary>The remarks for one to three stars.</summary>
    public IReadOnlyList<FeedbackSelectConfig> GetPassiveConfig() => passiveConfig;

    /// <summary>The remarks for four and five stars.</summary>
    public IReadOnlyList<FeedbackSelectConfig> GetPositiveConfig() => positiveConfig;

    public string GetPassiveText() => passiveText;

    public string GetPositiveText() => positiveText;

    /// <summary>A low rating needs a written text.</summary>
    public bool GetForceContent() => forceContent;

    /// <summary>A comment for each number of stars.</summary>
    public IReadOnlyList<string> GetStarContext() => starContext;

    [CalledByPatches]
    public int GetRoundCount() => roundCount;

    [CalledByPatches]
    public void SetRoundLimit(int rounds) => roundLimit = rounds;

    [CalledByPatches]
    public void SetRoundCount(int rounds) => roundCount = rounds;

    [CalledByPatches]
    public void SetCommitCount(int count) => lastCount = count;

    [CalledByPatches]
    public void SetLastCommitTime(int seconds) => SetLastCommitime(seconds);

    public void SetLastCommitime(long seconds) => LastCommitTime = seconds;

    [CalledByPatches]
    public void CheckAutoShow()
    {
        if (roundCount >= roundLimit && GameUtils.GetLocalStorage(FeedbackConst.SaveKeyAutoShow) != FeedbackConst.SaveStateDisable)
            CheckShowFeedback(true);
    }

    /// <summary>Opens the window in the lobby once the form is known.</summary>
    /// <param name="needPull">Asks for the form if it is not.</param>
    public void CheckShowFeedback(bool needPull)
    {
        openWhenKnown = !HasFeedbackConfig && needPull;
        if (openWhenKnown)
            MahjongHttpCmd.GetFeedbackConfig();
        else if (HasFeedbackConfig && App.ViewManager.IsShow(ViewConst.Hall))
            App.WindowManager.Open(WindowConst.FeedBack);
    }

    public void OnGetFeedbackConfig(object? body)
    {
        var answer = Json.Parse(body);
        var form = answer.Get("data").Get("evaluateConfig");
        if (HasFeedbackConfig || answer.Int("code", -1) != 0 || !form.Has("positive") || form.Object("passive") is not { } passive)
            return;
        positiveConfig.AddRange(form.Items("positive").Select((text, i) => new FeedbackSelectConfig(i, text.ToString())));
        foreach (var (key, text) in passive)
            if (int.TryParse(key, CultureInfo.InvariantCulture, out var number))
                passiveConfig.Add(new(number, text?.ToString() ?? ""));
        starContext.AddRange(form.Items("starContext").Select(text => text.ToString()));
        CommitLimit = form.Int("dailyCount");
        forceContent = form.Bool("forceContent");
        positiveText = form.Text("positiveText");
        passiveText = form.Text("passiveText");
        HasFeedbackConfig = true;
        App.WindowManager.GetWindow<FeedBackWindow>(WindowConst.FeedBack)?.OnFormLoaded();
        if (openWhenKnown)
            CheckShowFeedback(false);
    }

    public void OnCommitFeedback(object? body)
    {
        var answer = Json.Parse(body);
        var code = answer.Int("code", -1);
        var profile = answer.Get("data").Get("userProfileModel");
        if (code == 0 && profile.Has("evaluateCount") && profile.Has("evaluateTime"))
        {
            lastCount = profile.Int("evaluateCount");
            LastCommitTime = profile.Long("evaluateTime");
        }
        else if (code == LimitReached)
        {
            lastCount = CommitLimit;
            // Or the next check would treat the count as yesterday's.
            LastCommitTime = PlayerInfoMgr.ServerSeconds;
        }
    }

    public bool IsCommitable() => CommitCount < CommitLimit;
}
