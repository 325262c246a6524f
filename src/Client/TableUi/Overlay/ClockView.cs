using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>An alarm clock for the last three seconds of the local player's turn. The dashboard does the counting.</summary>
public sealed class ClockView : BaseView
{
    const float Height = -22,
        WithoutArrows = -56,
        Angle = 15,
        BesideText = -75,
        BesideOffers = -350;
    const int Vibrations = 30,
        Warns = 3;

    public SceneObject clockGroup = null!,
        clockTips = null!;
    public Transform clock = null!;
    public ArtNumber clockNum = null!;

    Sequence? shake;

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
        if (num is < 1 or > Warns || IsPutDown || OwnHand?.GetScmjAb() is { hasHuPai: true })
        {
            HideClock();
            return;
        }
        clockGroup.SetActive(true);
        clockNum.SetText(num.ToString());
        var arrows = View?.ShowsTingMarks == true || Overlay?.readyHandButton.Ting is { ActiveSelf: true };
        var screen = App.DeviceManager;
        var lift =
            screen.GetIsLongDevice() && screen.GetRunningPlatform() == RunningPlatform.Ios ? BaseHandView.ExtraHeightForLongDevice : 0;
        App.DisplayUtils.SetLocalPosY(
            clockGroup.Transform,
            (screen.GetScreenHeight() - GlobalConst.DesignScreenHeight) * -0.5f + Height + lift + (arrows ? 0 : WithoutArrows)
        );
        App.DisplayUtils.SetLocalPosX(clockGroup.Transform, View?.ActionPanel is { Object.ActiveSelf: true } ? BesideOffers : 0);
        if (num == Warns)
            ShakeClock(-1);
        clockTips.SetActive(true);
        App.DisplayUtils.SetLocalPosX(clock, BesideText);
    }

    public void HideClock()
    {
        clockGroup.SetActive(false);
        clockNum.Clear();
        Still();
    }

    /// <param name="time">How often; -1 without end.</param>
    void ShakeClock(int time)
    {
        Still();
        var swing = new Tween(clock, 1, () => p => clock.LocalRotation = new(0, 0, Angle * MathF.Sin(p * Vibrations * MathF.PI))).With(
            Eases.Linear
        );
        shake = Stage.Tweens.Sequence().Append(swing).Loop(time);
    }

    protected override void OnDisable() => shake?.Kill();

    void Still()
    {
        shake?.Kill();
        clock.LocalRotation = Vector3.Zero;
    }
}
