using System.Collections;
using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The middle of the table: each seat's wind, the lit field of whose turn it is, the seconds that are left, and the dice below its cover.</summary>
public class DashBoard : BaseBehaviour
{
    const string Signs = "东南西北";
    const float Warning = 3,
        ClockFrom = 9;

    DashboardModel? model;
    float remainCountdown;
    Routine? timer;
    Sequence? diceSeq;

    /// <summary>Who has the turn.</summary>
    public Direction curLicense { get; private set; }

    protected override void OnCreate()
    {
        model = Object.AddComponent<DashboardModel>();
        ResetDashboard();
    }

    DashboardLook Look
    {
        get => model?.Look ?? default;
        set
        {
            if (model != null)
                model.Look = value;
        }
    }

    public bool IsCounting() => timer != null;

    /// <summary>The local player's field is lit.</summary>
    bool IsMyTurn() => Look.Turn == (int)Direction.Front - 1;

    // ---- whose turn ----

    public virtual void UpdateLicenceOwner(Direction direction)
    {
        curLicense = direction;
        Look = Look with { Turn = (int)direction - 1 };
        Overlay?.ShowLight(direction);
        ClockView.IsPutDown = false;
        View?.TryOpenActionMingpai();
    }

    /// <summary>Counts down from the nearest whole second, halves to the even one.</summary>
    public virtual void StartCountdown(float seconds)
    {
        StopCountdown();
        remainCountdown = MathF.Round(seconds);
        timer = StartRoutine(DoCountdown());
    }

    public virtual void StopCountdown()
    {
        timer?.Stop();
        timer = null;
    }

    IEnumerator DoCountdown()
    {
        for (; remainCountdown >= 0; remainCountdown--)
        {
            if (remainCountdown <= Warning && IsMyTurn())
                App.AudioManager.PlaySound(AudioPath.Countdown2);
            Look = Look with { Countdown = (int)remainCountdown };
            if (curLicense == Direction.Front && remainCountdown < ClockFrom)
                View?.ShowClockView((int)remainCountdown);
            else
                View?.HideClockView();
            yield return GetWaitForSeconds(1);
        }
        timer = null;
    }

    /// <summary>Tiles left in the wall.</summary>
    public virtual void ShowWallCount(int? count) => Look = Look with { Wall = count };

    // ---- before, between and after ----

    public virtual void OnlyShowWind()
    {
        StopCountdown();
        Look = Look with { Turn = -1, Countdown = null };
        View?.HideClockView();
    }

    public virtual void ResetDashboard()
    {
        OnlyShowWind();
        Look = new("");
    }

    /// <summary>An empty seat stays dark.</summary>
    public virtual void UpdateWindInfo()
    {
        if (Model is not { partnerList: { } seats } table)
            return;
        Span<char> winds = [' ', ' ', ' ', ' '];
        foreach (var seat in seats)
            if (table.GetPlayerRelativeDirection(seat.Uid) is var direction and not Direction.Unknown && seat.DoorWind is >= 1 and <= 4)
                winds[(int)direction - 1] = Signs[seat.DoorWind - 1];
        Look = Look with { Winds = new(winds) };
    }

    // ---- the dice ----

    /// <summary>In a match's first round an arm presses the cover before it opens.</summary>
    public virtual void OnDice(Push_Desk_DiceInfo data)
    {
        if (data.DiceInfo is not { } dice)
            return;
        var first = data.PrevDealerUid == 0;
        var delay =
            first && App.ViewManager.GetView<GameView3D>(ViewConst.Game) is { } table
                ? table.handController.GetHand(Thrower) is var arm
                    ? arm.ShowDice(Thrower) / 2
                    : 0
                : 0;
        diceSeq?.Kill();
        diceSeq = Stage.Tweens.Sequence().AppendInterval(delay).AppendCallback(() => Throw(dice));
        if (first)
            diceSeq.AppendInterval(1.5f).AppendCallback(() => Overlay?.PlayFirstInEffect(data.DealerUid, 0));
        else
            Overlay?.PlayFirstInEffect(data.DealerUid, data.PrevDealerUid);
        AddSequence(diceSeq);
    }

    static Direction Thrower =>
        Model is { partnerList: [var first, ..] } table && table.GetPlayerRelativeDirection(first.Uid) is var seat and not Direction.Unknown
            ? seat
            : Direction.Front;

    void Throw(Bean_Desk_DiceInfo dice)
    {
        App.AudioManager.PlaySound(AudioPath.Points);
        if (App.ConnManager.GetCurServerType() != ServerType.Level)
            model?.Throw(dice.Point1, dice.Point2);
    }
}
