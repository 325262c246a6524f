namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class FeedBackMgr : Singleton<FeedBackMgr>
{
    public void OnGetFeedbackConfig(object? answer) => NotThereYet.Tell("FeedBackMgr.OnGetFeedbackConfig");

    public void CheckShowFeedback(bool asked) => App.WindowManager.Open(WindowConst.FeedBack);

    public void OnCommitFeedback(object? answer) => NotThereYet.Tell("FeedBackMgr.OnCommitFeedback");
}
