using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>An alarm clock for the last three seconds of the local player's turn. The dashboard does the counting.</summary>
public sealed class ClockView : BaseView
{
    /// <summary>Heights above the own hand alone, above the marks that tell which tile to discard, and above the action buttons.</summary>
    const float AboveHand = -78,
        AboveMarks = -22,
        AboveOffers = 60;

    /// <summary>With action buttons the clock stands this far right of the middle.</summary>
    const float BesideRiver = 300;
    const int LastSeconds = 3;

    /// <summary>It rings by swinging this many degrees to both sides, so often a second.</summary>
    const float SwingAngle = 15,
        SwingsPerSecond = 15;

    public SceneObject clockGroup = null!;
    public Transform clock = null!;
    public ArtNumber clockNum = null!;

    Sequence? shake;
    bool warns;

    /// <summary>The turn's tile has been discarded.</summary>
    public static bool IsPutDown
    {
        get => Stage.Current.Single<Turn>().Done;
        set => Stage.Current.Single<Turn>().Done = value;
    }

    sealed class Turn
    {
        public bool Done;
    }

    public override ViewConst GetViewKey() => ViewConst.None;

    /// <param name="num">Whole seconds that are left.</param>
    public void ShowClock(int num)
    {
        if (!IsCoinMatch)
            return;
        if (num is < 1 or > LastSeconds || IsPutDown || Overlay?.autoPlay.IsOn == true || OwnHand?.GetScmjAb() is { hasHuPai: true })
        {
            HideClock();
            return;
        }
        clockNum.SetText(num.ToString());
        if (!warns)
            Overlay?.notices.Add(this, NoticeRank.Action, TableNotices.Endless, ShowGroup);
        warns = true;
        Place();
    }

    void Place()
    {
        // The buttons stand where it usually does, and the ready-hand panel on their left.
        var offers = View?.ActionPanel is { IsOffering: true };
        var arrows = View?.ShowsTingMarks == true || Overlay?.readyHandButton.Ting is { ActiveSelf: true };
        var screen = App.DeviceManager;
        var lift =
            screen.GetIsLongDevice() && screen.GetRunningPlatform() == RunningPlatform.Ios ? BaseHandView.ExtraHeightForLongDevice : 0;
        App.DisplayUtils.SetLocalPosY(
            clockGroup.Transform,
            (screen.GetScreenHeight() - GlobalConst.DesignScreenHeight) * -0.5f
                + lift
                + (
                    offers ? AboveOffers
                    : arrows ? AboveMarks
                    : AboveHand
                )
        );
        App.DisplayUtils.SetLocalPosX(clockGroup.Transform, offers ? BesideRiver : 0);
    }

    /// <summary>Once it has given way to another notice, it does not come back in the same turn.</summary>
    void ShowGroup(bool on)
    {
        clockGroup.SetActive(on);
        if (on)
            ShakeClock();
        else
            Still();
    }

    public void HideClock()
    {
        warns = false;
        Overlay?.notices.Withdraw(this);
        clockNum.Clear();
    }

    void ShakeClock()
    {
        Still();
        var swing = new Tween(
            clock,
            1,
            () => part => clock.LocalRotation = new(0, 0, SwingAngle * MathF.Sin(part * SwingsPerSecond * MathF.Tau))
        );
        shake = Stage.Tweens.Sequence().Append(swing.With(Eases.Linear)).Loop();
    }

    protected override void OnDisable() => shake?.Kill();

    void Still()
    {
        shake?.Kill();
        clock.LocalRotation = Vector3.Zero;
    }
}
