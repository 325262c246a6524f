using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The long match intro: four panels slide in with the players' cards, the title bursts, and the cards fly to the seats.</summary>
public sealed class StartEffWindow : BaseWindow
{
    /// <summary>Seconds of the cards' steps: they grow, stay, leave the screen and come back with their panels.</summary>
    const float GrowTime = 0.2f,
        StayTime = 0.2f,
        LeaveTime = 0.2f,
        ReturnTime = 0.1f;

    /// <summary>Then the title bursts in, stands and fades; each of its rings follows the one before.</summary>
    const float TitleDelay = 0.06f,
        TitleTime = 0.72f,
        TitleFade = 0.2f,
        RingTime = 0.14f;

    /// <summary>At last the panels fade, and the cards fly to the seats.</summary>
    const float PanelFade = 0.15f,
        FlightTime = 0.25f;

    /// <summary>A ring's scale as it appears, and as it has faded.</summary>
    const float SmallRing = 3,
        LargeRing = 7;

    public Image kaiju = null!;
    public Figure kaijuEff = null!;
    public PlayerIcon frontIcon = null!,
        topIcon = null!,
        leftIcon = null!,
        rightIcon = null!;
    public Image upImg = null!,
        downImg = null!,
        leftImg = null!,
        rightImg = null!;
    public Image[] rounds = null!;
    public Text costTxt = null!;

    float w,
        h;

    PlayerIcon[] Cards => [frontIcon, topIcon, leftIcon, rightIcon];

    PlayerIcon? CardAt(Direction seat) =>
        seat switch
        {
            Direction.Front => frontIcon,
            Direction.Top => topIcon,
            Direction.Left => leftIcon,
            Direction.Right => rightIcon,
            _ => null,
        };

    public override void Open(object?[] data)
    {
        base.Open(data);
        ClearSequences();
        w = App.DeviceManager.GetScreenWidth();
        h = App.DeviceManager.GetScreenHeight();
        var fee = IsCoinMatch && !IsLevel && Room is { serverId: not AppGuideManager.SafeRoom } room ? room.cost : -1;
        costTxt.Object.SetActive(fee >= 0);
        costTxt.Value = $"本场手续费 {HighlightedOnDark(fee)} 金币";
        foreach (var hidden in (Graphic[])[kaiju, kaijuEff, .. rounds])
            hidden.Object.SetActive(false);
        Reset();
        Args(data).Require(0, out IEnumerable<Bean_Desk_PartnerInfo>? seats);
        foreach (var seat in (seats ?? []).Take(4))
            CardAt(Model?.GetPlayerRelativeDirection(seat.Uid) ?? Direction.Unknown)?.SetData(seat, IsLevel);
        Place(frontIcon, 0, -h / 4);
        Place(topIcon, 0, h / 4);
        Place(leftIcon, -w / 4, 0);
        Place(rightIcon, w / 4, 0);
        StartEff();
    }

    public override void OnCloseBkg() { }

    public void Reset()
    {
        foreach (var card in Cards)
            card.Reset();
    }

    static void Place(Component it, float x, float y) => it.Transform.LocalPosition = new(x, y, 0);

    void StartEff()
    {
        // Each panel covers half the screen, and waits just outside it.
        Panel(upImg, 0, 0.75f, 1, 0.5f);
        Panel(downImg, 0, -0.75f, 1, 0.5f);
        Panel(leftImg, -0.75f, 0, 0.5f, 1);
        Panel(rightImg, 0.75f, 0, 0.5f, 1);
        // An empty interval ends a group: what is joined after it begins after the group.
        var steps = Stage.Tweens.Sequence();
        foreach (var card in Cards)
        {
            card.Transform.LocalScale = Vector3.Zero;
            steps.Join(Tween.Scale(card.Transform, 1, GrowTime).With(Eases.InSine));
        }
        steps.AppendInterval(StayTime).AppendCallback(() => App.AudioManager.PlaySound(AudioPath.Start)).AppendInterval(0);
        foreach (var (card, _, way) in Sides)
            steps.Join(Move(card, way * 3, LeaveTime)); // to the middle of its panel
        steps.AppendInterval(0);
        foreach (var (card, panel, way) in Sides)
            steps.Join(Move(card, way, ReturnTime)).Join(Move(panel, way, ReturnTime));
        AddSequence(steps.AppendInterval(TitleDelay).AppendCallback(PlayKaiJuEff));

        void Panel(Image panel, float x, float y, float wide, float high)
        {
            panel.Transform.Width = w * wide;
            panel.Transform.Height = h * high;
            panel.Alpha = 1;
            Place(panel, w * x, h * y);
        }
    }

    /// <summary>Each card with its panel and its offset: a quarter of the screen towards its side.</summary>
    (PlayerIcon Card, Image Panel, Vector3 Way)[] Sides =>
        [
            (topIcon, upImg, new(0, h / 4, 0)),
            (frontIcon, downImg, new(0, -h / 4, 0)),
            (leftIcon, leftImg, new(-w / 4, 0, 0)),
            (rightIcon, rightImg, new(w / 4, 0, 0)),
        ];

    static Tween Move(Component it, Vector3 to, float time) => Tween.MoveLocal(it.Transform, to, time).With(Eases.InSine);

    void PlayKaiJuEff()
    {
        kaiju.Object.SetActive(true);
        kaiju.Alpha = 1;
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(TitleTime)
                .Append(Tween.Fade(kaiju, 0, TitleFade).With(Eases.InSine))
                .AppendCallback(MissEffect)
        );
        if (!App.LocalStorage.GetBool(LocalStorageKey.EffectEnable))
            return;
        kaijuEff.Object.SetActive(true);
        kaijuEff.Play("tsdp01");
        PlayCircle();
    }

    void PlayCircle()
    {
        for (var i = 0; i < rounds.Length; i++)
        {
            var ring = rounds[i];
            ring.Object.SetActive(true);
            ring.Alpha = 1;
            ring.Transform.LocalScale = new(SmallRing);
            AddSequence(
                Stage
                    .Tweens.Sequence()
                    .AppendInterval(i * RingTime)
                    .Append(Tween.Fade(ring, 0, RingTime))
                    .Join(Tween.Scale(ring.Transform, LargeRing, RingTime))
            );
        }
    }

    void MissEffect()
    {
        var steps = Stage.Tweens.Sequence();
        foreach (var (_, panel, _) in Sides)
            steps.Join(Tween.Fade(panel, 0, PanelFade).With(Eases.InSine));
        foreach (var seat in GameUtils.GetDirectionArray())
            if (PortraitAt(seat) is { } portrait)
                steps.Join(Tween.Move(CardAt(seat)!.Transform, portrait.Transform.Position, FlightTime).With(Eases.InSine));
        AddSequence(steps.AppendCallback(EndEffect));
    }

    static Component? PortraitAt(Direction seat) => IsLevel ? Overlay?.levelAvatarGroup.At(seat) : Overlay?.seats.At(seat);

    static void EndEffect()
    {
        App.WindowManager.Close(WindowConst.StartEffWindow);
        Overlay?.SetVisible(true);
        Overlay?.UpdateUI();
    }
}
