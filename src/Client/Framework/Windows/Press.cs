namespace Lumora.Client.Framework;

/// <summary>
/// The player's press on something that opens when the server has answered: <c>Press.Then(HttpMsg.MAIL_LIST, OpenMail)</c>. It no longer
/// counts when the answer is lost or late, or when he has left the scene or opened another window meanwhile.
/// </summary>
public sealed class Press
{
    /// <summary>Seconds after which an answer counts as lost.</summary>
    const float Patience = 10;

    readonly BaseScene? scene = App.SceneController.GetCurScene();
    readonly int openings = App.WindowManager.Openings;
    readonly double time = Stage.Current.Clock.Time;
    Action? ask;
    bool taken,
        hasMask;

    public bool IsCurrent =>
        scene == App.SceneController.GetCurScene() && openings == App.WindowManager.Openings && Stage.Current.Clock.Time - time < Patience;

    /// <summary>Runs the action after the event that brings the answer. Ask the server first.</summary>
    public static void Then(string answer, Action action)
    {
        var press = new Press();
        App.MessageCenter.AddOnce(
            answer,
            _ =>
            {
                if (press.IsCurrent)
                    action();
            }
        );
    }

    /// <summary>Asks over the socket, and again if the connection breaks before <see cref="Take"/>.</summary>
    /// <param name="press">Keeps the new press; an older one is over.</param>
    /// <param name="ask">Sends the request.</param>
    /// <param name="withMask">Until then the player sees that he has to wait.</param>
    public static void Ask(ref Press? press, Action ask, bool withMask = false)
    {
        press?.Take();
        press = new() { ask = ask, hasMask = withMask };
        if (withMask)
            App.WindowManager.Open(WindowConst.RequstMaskWindow);
        App.MessageCenter.AddListener(SocketMsg.SocketGameGateLogin, press.AskAgain);
        ask();
    }

    /// <summary>The answer has come. True if it still counts, for the first answer only.</summary>
    public bool Take()
    {
        App.MessageCenter.RemoveListener(SocketMsg.SocketGameGateLogin, AskAgain);
        if (hasMask && !taken)
            App.WindowManager.Close(WindowConst.RequstMaskWindow);
        var counts = !taken && IsCurrent;
        taken = true;
        return counts;
    }

    void AskAgain(object? body)
    {
        if (IsCurrent)
            ask!();
        else
            App.MessageCenter.RemoveListener(SocketMsg.SocketGameGateLogin, AskAgain);
    }
}
