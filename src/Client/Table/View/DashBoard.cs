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

    float remainCountdown;
    Routine? timer;

    /// <summary>Who has the turn.</summary>
    public Direction curLicense { get; private set; }

    /// <summary>The local player's seat wind; unknown until the seats are dealt.</summary>
    public Wind GetFrontDoorWind() => (Wind)(Model?.GetPartnerInfoByDirection(Direction.Front)?.DoorWind ?? 0);

    /// <summary>Shows the digits with the seconds that are left.</summary>
    public void ShowCountdown() => ShowSeconds((int)MathF.Max(0, remainCountdown));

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
        remainCountdown = MathF.Round(seconds);
        timer = StartRoutine(DoCountdown());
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

    IEnumerator DoCountdown()
    {
        for (; remainCountdown >= 0; remainCountdown--)
        {
            if (remainCountdown <= Warning && IsMyTurn())
                App.AudioManager.PlaySound(AudioPath.Countdown2);
            ShowCountdown();
            if (curLicense == Direction.Front && remainCountdown < ClockFrom)
                View?.ShowClockView((int)remainCountdown);
            else
                View?.HideClockView();
            yield return GetWaitForSeconds(1);
        }
        timer = null;
    }
}
