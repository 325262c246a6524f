namespace Lumora.Client.Platform;

/// <summary>A yes-or-no question of the host. It lies above the game's windows and outlasts a change of scene.</summary>
public sealed class HostQuestion : BaseBehaviour
{
    public Text question = null!,
        detail = null!,
        yesText = null!;

    public SceneObject hostYes = null!;
    public Text noText = null!;

    Action? yes,
        no;

    /// <param name="question">The heading.</param>
    /// <param name="detail">What the player should know before he answers.</param>
    /// <param name="yesText">On the red button, since most questions are about a loss.</param>
    /// <param name="yes">Runs when the player agrees.</param>
    /// <param name="no">Runs when he does not.</param>
    public static HostQuestion Ask(string question, string detail, string yesText, Action yes, Action? no = null)
    {
        App.WindowManager.CountOpening();
        var panel = Templates.Instantiate<HostQuestion>("host/HostQuestion");
        panel.Object.KeepOnLoad();
        (panel.question.Value, panel.detail.Value, panel.yesText.Value) = (question, detail, yesText);
        (panel.yes, panel.no) = (yes, no);
        return panel;
    }

    /// <summary>An offer, at which nothing can be lost.</summary>
    public static HostQuestion Offer(string question, string detail, string yesText, Action yes, Action? no = null)
    {
        var panel = Ask(question, detail, yesText, yes, no);
        panel.hostYes.GetComponent<Button>()!.Style = "primary";
        return panel;
    }

    /// <summary>A notice with a single button.</summary>
    public static HostQuestion Tell(string title, string detail)
    {
        var panel = Ask(title, detail, "", () => { });
        panel.hostYes.SetActive(false);
        panel.noText.Value = "知道了";
        return panel;
    }

    public void Dismiss()
    {
        Answer(no);
        FeatureHooks.Current.RaiseWindowClosed(); // a greeting may wait for it
    }

    void OnYes() => Answer(yes);

    void Answer(Action? then)
    {
        (yes, no) = (null, null);
        Object.Destroy();
        then?.Invoke();
    }
}
