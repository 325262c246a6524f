using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The wins that the local player has let pass: their count, and a glow along the edges of the screen.</summary>
public sealed class PassedWins : OverlayElement
{
    const float Dim = 0.2f,
        Bright = 0.9f,
        PulseTime = 0.7f;

    public ConsecutiveHuNumber guoHuNumber1 = null!;

    /// <summary>The glow.</summary>
    public Image MaskImg = null!;

    Sequence? pulse;

    /// <summary>Wins let pass in this round.</summary>
    public int Count => guoHuNumber1.guoHuNum;

    public override void Reset()
    {
        ClearCount();
        HideGlow();
    }

    /// <summary>Shows what the model says.</summary>
    /// <param name="glowOnly">Without the count.</param>
    public void Restore(bool glowOnly)
    {
        var passed = Model?.guoHuCountMap?.GetValueOrDefault(GameContext.Uid) ?? 0;
        if (passed < 1)
        {
            HideGlow();
            return;
        }
        Show(passed);
        if (glowOnly)
            HideCount();
    }

    public void Show(int count)
    {
        if (count < 1)
            return;
        Log.Debug($"guohu: showguohu == {count}");
        guoHuNumber1.Object.SetActive(true);
        guoHuNumber1.UpdateUI(count);
        Glow();
    }

    public void HideCount() => guoHuNumber1.Object.SetActive(false);

    /// <summary>Starts to count from none.</summary>
    public void ClearCount()
    {
        guoHuNumber1.UpdateUI(0);
        HideCount();
    }

    public void Glow()
    {
        if (pulse is { IsActive: true })
            return;
        MaskImg.Object.SetActive(true);
        MaskImg.Alpha = Dim;
        pulse = Stage.Tweens.Sequence().Append(Tween.Fade(MaskImg, Bright, PulseTime)).Append(Tween.Fade(MaskImg, Dim, PulseTime)).Loop();
        AddSequence(pulse);
    }

    public void HideGlow()
    {
        pulse?.Kill();
        pulse = null;
        MaskImg.Object.SetActive(false);
        MaskImg.Alpha = Dim;
    }
}
