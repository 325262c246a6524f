using System.Collections;

namespace Lumora.Client.Lobby;

/// <summary>Shows the stamina and counts down to its next point.</summary>
public sealed class PowerNode : BaseBehaviour
{
    public Text? powerLabel,
        timeLabel;

    Routine? updateRoutine;

    protected override void OnCreate() => Listen(EventConst.UpdatePower, OnUpdatePower);

    // Hiding a window stops its coroutines, so restart the countdown when it is shown again.
    protected override void OnEnable() => Refresh();

    protected override void OnDisable() => StopCountdown();

    void OnUpdatePower(object? _) => Refresh();

    void Refresh()
    {
        var power = App.LevelManager.powerInfo;
        powerLabel?.Value = $"{power.GetNowPower()}/{power.GetMaxPower()}";
        if (timeLabel == null)
            return;
        timeLabel.Value = power.GetLeftTimeStr();
        if (power.IsFull())
            StopCountdown();
        else if (Object.Active)
            updateRoutine ??= StartRoutine(CountDown());
    }

    void StopCountdown()
    {
        StopRoutine(updateRoutine);
        updateRoutine = null;
    }

    IEnumerator CountDown()
    {
        while (true)
        {
            yield return GetWaitForSeconds(1);
            Refresh();
        }
    }
}
