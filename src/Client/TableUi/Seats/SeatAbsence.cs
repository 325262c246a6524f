namespace Lumora.Client.TableUi;

/// <summary>What a seat says while its player is away: offline or played by the server, the time he has left, and that he is back.</summary>
public sealed class SeatAbsence : BaseBehaviour
{
    const float BlinkTime = 0.5f,
        ReturnTime = 1.5f;

    /// <summary>Blinks while the player is offline.</summary>
    public Graphic portrait = null!;

    public SceneObject imgOffline = null!,
        imgAuto = null!;

    /// <summary>The time until the room is disbanded.</summary>
    public SceneObject offlineTip = null!;
    public Text imgOfflineTime = null!;

    /// <summary>Tells for a moment that the player is back.</summary>
    public SceneObject onlineTip = null!;

    Sequence? blink,
        greeting;

    /// <param name="offline">The player has lost the connection or left the game.</param>
    /// <param name="serverPlays">The server plays for him, which it also does for a while after his return.</param>
    /// <param name="justNow">One of the two has just changed.</param>
    public void Show(bool offline, bool serverPlays, bool justNow)
    {
        imgOffline.SetActive(offline && !serverPlays);
        imgAuto.SetActive(serverPlays);
        if (!offline)
        {
            if (offlineTip.ActiveSelf && justNow)
                ShowReturn();
            offlineTip.SetActive(false);
            Blink(false);
        }
        else if (!serverPlays)
        {
            offlineTip.SetActive(false);
            HideReturn();
            Blink(true);
        }
    }

    public void ShowCountdown(string time)
    {
        WriteCountdown(time);
        offlineTip.SetActive(true);
        HideReturn();
    }

    public void WriteCountdown(string time) => imgOfflineTime.Value = time;

    public void Hide()
    {
        HideOffline();
        HideReturn();
        offlineTip.SetActive(false);
    }

    public void HideOffline()
    {
        imgOffline.SetActive(false);
        imgAuto.SetActive(false);
        Blink(false);
    }

    public void Blink(bool on)
    {
        if (on && blink is { IsActive: true })
            return;
        blink?.Kill();
        blink = null;
        portrait.Colour = Colour.White;
        if (!on)
            return;
        blink = Stage.Tweens.Sequence().Append(Tween.Fade(portrait, 0, BlinkTime)).Append(Tween.Fade(portrait, 1, BlinkTime)).Loop();
        AddSequence(blink);
    }

    void ShowReturn()
    {
        onlineTip.SetActive(true);
        greeting?.Kill();
        greeting = Stage.Tweens.Sequence().AppendInterval(ReturnTime).Set(() => onlineTip.SetActive(false));
        AddSequence(greeting);
    }

    public void HideReturn()
    {
        greeting?.Kill();
        onlineTip.SetActive(false);
    }
}
