using System.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The middle of the table: whose turn it is, the countdown, the winds and the dice. Subclasses draw them.</summary>
public abstract class DashBoard : BaseBehaviour
{
    protected const float Warning = 3,
        ClockFrom = 9;

    protected Bean_Desk_DiceInfo? diceInfo;
    protected long dealerUid;

    /// <summary>0 in a match's first round.</summary>
    protected long lastDealerUid;

    Routine? timer;

    /// <summary>Who has the turn.</summary>
    public Direction curLicense { get; private set; }

    /// <summary>The local player's seat wind; unknown until the seats are dealt.</summary>
    public Wind GetFrontDoorWind() => (Wind)(Model?.GetPartnerInfoByDirection(Direction.Front)?.DoorWind ?? 0);

    public bool IsCounting() => timer != null;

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
        timer = StartRoutine(DoCountdown(MathF.Round(seconds)));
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

    /// <summary>Like the server's clock it counts real time, and stands still while a vote covers the table.</summary>
    IEnumerator DoCountdown(double left)
    {
        var clock = Stage.Clock;
        var last = clock.RealTime;
        for (var shown = -1; left > -1; last = clock.RealTime)
        {
            if ((int)Math.Ceiling(left) is var second && second != shown)
                Show(shown = second);
            yield return null;
            if (Model is not { IsVoting: true })
                left -= clock.RealTime - last;
        }
        timer = null;
    }

    void Show(int second)
    {
        if (second <= Warning && IsMyTurn())
            App.AudioManager.PlaySound(AudioPath.Countdown2);
        ShowSeconds(second);
        if (curLicense == Direction.Front && second < ClockFrom)
            View?.ShowClockView(second);
        else
            View?.HideClockView();
    }
}
