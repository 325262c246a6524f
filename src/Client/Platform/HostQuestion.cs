namespace Lumora.Client.Platform;

/// <summary>A yes-or-no question of the host. It lies above the game's windows and outlasts a change of scene.</summary>
public sealed class HostQuestion : BaseBehaviour
{
    public Text question = null!,
        detail = null!,
        yesText = null!;

    public SceneObject hostYes = null!;
    public Text noText = null!;

    Action? yes;

    public static HostQuestion Ask(string question, string detail, string yesText, Action yes)
    {
        var panel = Templates.Instantiate<HostQuestion>("host/HostQuestion");
        panel.Object.KeepOnLoad();
        (panel.question.Value, panel.detail.Value, panel.yesText.Value, panel.yes) = (question, detail, yesText, yes);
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
        yes = null;
        Object.Destroy();
    }

    void OnYes()
    {
        var then = yes;
        Dismiss();
        then?.Invoke();
    }
}
