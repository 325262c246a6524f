using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The dashboard of the 3D table, with the dice below its cover.</summary>
public class DashBoard3D : DashBoard
{
    const string Signs = "东南西北";
    const float DealerMarkDelay = 1.5f;

    DashboardModel? model;
    Sequence? diceSeq,
        turnSeq;

    internal DashboardLook Look
    {
        get => model?.Look ?? default;
        private set => model?.Look = value;
    }

    protected override void OnCreate()
    {
        model = Object.AddComponent<DashboardModel>();
        ResetDashboard();
    }

    /// <summary>The number that <see cref="DashboardLook"/> gives a seat.</summary>
    static int NumberOf(Direction seat) => (int)seat - 1;

    protected override bool IsMyTurn() => Look.Turn == NumberOf(Direction.Front);

    protected override void ShowSeconds(int seconds)
    {
        Look = Look with { Countdown = seconds };
        ResetPoint();
    }

    protected override void HideSeconds() => Look = Look with { Countdown = null };

    public override void ShowWallCount(int? count) => Look = Look with { Wall = count };

    public override void UpdateLicenceOwner(Direction direction)
    {
        ResetPoint();
        base.UpdateLicenceOwner(direction);
        View?.TryOpenActionMingpai();
    }

    /// <summary>The light stays with a seat until its arm has let go of the discard.</summary>
    protected override void ShowTurn(Direction direction)
    {
        turnSeq?.Kill();
        var wait = App.ViewManager.GetView<GameView3D>(ViewConst.Game)?.handController.TimeUntilLaid ?? 0;
        if (wait > 0)
            AddSequence(turnSeq = Stage.Tweens.Sequence().AppendInterval(wait).AppendCallback(Light));
        else
            Light();

        void Light()
        {
            Look = Look with { Turn = NumberOf(direction) };
            base.ShowTurn(direction);
        }
    }

    public override void OnlyShowWind()
    {
        HideAllIcon();
        base.OnlyShowWind();
        HideSeconds();
    }

    /// <summary>Turns off the light of the seat that has the turn.</summary>
    public void HideAllIcon()
    {
        turnSeq?.Kill();
        Look = Look with { Turn = -1 };
    }

    public override void ResetDashboard()
    {
        base.ResetDashboard();
        ResetPoint();
        Look = new("");
    }

    /// <summary>Empty seats get the winds that are left over, in order and dimmed.</summary>
    public override void UpdateWindInfo()
    {
        ResetPoint();
        if (Model is not { partnerList: { } seats } table)
            return;
        var winds = new char[Signs.Length];
        foreach (var seat in seats)
        {
            var direction = table.GetPlayerRelativeDirection(seat.Uid);
            if (direction != Direction.Unknown && seat.DoorWind is >= 1 and <= 4)
                winds[NumberOf(direction)] = Signs[seat.DoorWind - 1];
        }
        var empty = 0;
        for (var i = 0; i < winds.Length; i++)
        {
            if (winds[i] != default)
                continue;
            winds[i] = Signs.First(sign => !winds.Contains(sign));
            empty |= 1 << i;
        }
        Look = Look with { Winds = new(winds), EmptySeats = empty };
    }

    /// <summary>Covers the dice, which lie where the countdown stands.</summary>
    void ResetPoint() => model?.CloseCover();

    /// <summary>In a match's first round an arm presses the cover, which opens half-way through that.</summary>
    protected override void PlayDiceEffect()
    {
        var first = lastDealerUid == 0;
        var delay =
            first && App.ViewManager.GetView<GameView3D>(ViewConst.Game) is { } table
                ? table.handController.GetHand(Thrower).ShowDice(Thrower) / 2
                : 0;
        diceSeq?.Kill();
        diceSeq = Stage.Tweens.Sequence().AppendInterval(delay).AppendCallback(PlayDiceEffectInner);
        if (first && ShowsDice)
        {
            diceSeq.AppendInterval(DealerMarkDelay).AppendCallback(() => Overlay?.dealer.FlyToDealer(dealerUid, 0));
            App.SocketMessageHandler.LockByTime(diceSeq.Length + DealerMark.FirstFlight); // the deal waits for it
        }
        AddSequence(diceSeq);
    }

    static bool ShowsDice => App.ConnManager.GetCurServerType() != ServerType.Level;

    static Direction Thrower
    {
        get
        {
            var seat = Model is { partnerList: [var first, ..] } table ? table.GetPlayerRelativeDirection(first.Uid) : Direction.Unknown;
            return seat != Direction.Unknown ? seat : Direction.Front;
        }
    }

    void PlayDiceEffectInner()
    {
        App.AudioManager.PlaySound(AudioPath.Points);
        if (diceInfo is { } dice && ShowsDice)
            model?.Throw(dice.Point1, dice.Point2);
    }
}
