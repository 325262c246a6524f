using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The middle of the table: whose turn it is, the countdown, the winds and the dice. Subclasses draw them.</summary>
public abstract class DashBoard : BaseBehaviour
{
    /// <summary>From so many seconds on it beeps.</summary>
    protected const float Warning = 3;

    /// <summary>Below so many seconds a clock shows beside the own hand.</summary>
    const float ClockFrom = 9;

    protected Bean_Desk_DiceInfo? diceInfo;
    protected long dealerUid;

    /// <summary>0 in a match's first round.</summary>
    protected long lastDealerUid;

    Routine? timer;

    /// <summary>Who has the turn.</summary>
    public Direction curLicense { get; private set; }

    /// <summary>The local player's seat wind; unknown until the seats are dealt.</summary>
    [CalledByPatches]
    public Wind GetFrontDoorWind() => (Wind)(Model?.GetPartnerInfoByDirection(Direction.Front)?.DoorWind ?? 0);

    [CalledByPatches]
    public bool IsCounting() => timer is { Done: false };

    /// <summary>The local player's field is lit.</summary>
    protected abstract bool IsMyTurn();

    protected abstract void ShowSeconds(int seconds);

    protected abstract void HideSeconds();

    protected abstract void PlayDiceEffect();

    public abstract void UpdateWindInfo();

    /// <summary>Tiles left in the wall.</summary>
    public abstract void ShowWallCount(int? count);

    protected virtual void ShowTurn(Direction direction) => Overlay?.ShowLight(direction);

    public virtual void UpdateLicenceOwner(Direction direction)
    {
        curLicense = direction;
        ShowTurn(direction);
        ClockView.IsPutDown = false;
    }

    /// <summary>Starts the countdown from the nearest whole second (halves round to even).</summary>
    /// <param name="seconds">0 in a room without a time limit, which shows no clock.</param>
    public virtual void StartCountdown(float seconds)
    {
        StopCountdown();
        if (seconds <= 0)
        {
            HideSeconds();
            View?.HideClockView();
            return;
        }
        // While the players vote, the server's clock stands still too.
        timer = StartRoutine(Countdown.Run((int)MathF.Round(seconds), ShowCountdown, last: 0, () => Model is { IsVoting: true }));
    }

    public virtual void StopCountdown()
    {
        timer?.Stop();
        timer = null;
    }

    public virtual void OnlyShowWind()
    {
        StopCountdown();
        View?.HideClockView();
    }

    public virtual void ResetDashboard() => OnlyShowWind();

    public virtual void OnDice(Push_Desk_DiceInfo data)
    {
        if (data.DiceInfo == null)
            return;
        (diceInfo, dealerUid, lastDealerUid) = (data.DiceInfo, data.DealerUid, data.PrevDealerUid);
        PlayDiceEffect();
        if (lastDealerUid > 0)
            Overlay?.dealer.FlyToDealer(dealerUid, lastDealerUid);
    }

    /// <summary>The local player has to do something before the countdown ends. The light stays with him while others claim his discard.</summary>
    bool IsAwaited =>
        Overlay?.autoPlay.IsOn != true
        && (
            View?.ActionPanel is { IsOffering: true }
            || App.WindowManager.IsShow(WindowConst.ScmjMissCardType)
            || IsMyTurn() && !ClockView.IsPutDown
        );

    void ShowCountdown(int seconds)
    {
        if (seconds <= Warning && IsAwaited)
            App.AudioManager.PlaySound(AudioPath.Countdown2);
        ShowSeconds(seconds);
        if (curLicense == Direction.Front && seconds < ClockFrom)
            View?.ShowClockView(seconds);
        else
            View?.HideClockView();
    }
}
