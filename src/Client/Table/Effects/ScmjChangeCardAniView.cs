using System.Numerics;
using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The exchange of three tiles: who has chosen lays them before him, face down; then all wander round the table's middle, or over
/// it, to those who get them.
/// </summary>
public class ScmjChangeCardAniView : BaseBehaviour
{
    const int Tiles = 3;
    const float FromMiddle = 0.5f,
        Step = 1.06f,
        Before = 0.2f,
        Length = 1.3f,
        SidesLater = 0.5f,
        Lift = 0.05f,
        OverLift = 0.16f,
        Aside = 0.17f;

    static readonly Direction[] seats = [Direction.Front, Direction.Right, Direction.Top, Direction.Left];

    readonly Dictionary<Direction, Transform> stacks = [];
    readonly List<BaseCard3D> cards = [];
    SceneObject? shine;

    /// <summary>The seat has laid its tiles down.</summary>
    public virtual void ShowCardByDir(Direction dir)
    {
        if (View is not { } table || dir == Direction.Unknown || stacks.ContainsKey(dir))
            return;
        // It turns round the middle of the table, and the tiles with it.
        var home = stacks[dir] = new SceneObject($"{dir}Exchange", table.Transform).Transform;
        home.LocalRotation = new(0, Hand3D.Facing(dir), 0);
        AddMotions(home, dir);
        var size = CardManager.GetCardSize(true);
        for (var i = 0; i < Tiles; i++)
        {
            var card = CardManager.Instance.BuildCard3d(true);
            cards.Add(card);
            card.Transform.SetParent(home);
            card.Transform.LocalPosition = new((i - 1) * Step * size.X, size.Z / 2, FromMiddle);
            card.Transform.LocalRotation = new(90, 0, 0);
            card.SetLayer(LayerTag.Card);
        }
        App.AudioManager.PlaySound(AudioPath.Chupai);
    }

    /// <param name="type">The <see cref="ChangeCardType"/>.</param>
    /// <param name="func">The tiles have arrived.</param>
    /// <param name="mustPlay">Also when nobody's tiles lie there yet.</param>
    public virtual void Play(int type, Action func, bool mustPlay)
    {
        if (stacks.Count == 0 && !mustPlay || View == null || !Enum.IsDefined((ChangeCardType)type) || type == 0)
        {
            Reset();
            func();
            return;
        }
        foreach (var seat in seats)
            ShowCardByDir(seat);
        var across = type == (int)ChangeCardType.DuiJia;
        var clockwise = type == (int)ChangeCardType.ShunShizhen;
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(Before)
                .AppendCallback(() =>
                {
                    foreach (var seat in seats)
                        if (clockwise)
                            Motion(seat).PlayL();
                        else if (!across)
                            Motion(seat).PlayR();
                        else if (seat is Direction.Front or Direction.Top)
                            Motion(seat).PlayS();
                    App.AudioManager.PlaySound(AudioPath.Fapai);
                    Shine(
                        across ? "exchange-across"
                        : clockwise ? "exchange-left"
                        : "exchange-right"
                    );
                })
                .AppendInterval(SidesLater)
                .AppendCallback(() =>
                {
                    if (!across)
                        return;
                    Motion(Direction.Left).PlayS();
                    Motion(Direction.Right).PlayS();
                })
                .AppendInterval(Length - SidesLater)
                .AppendCallback(() =>
                {
                    App.AudioManager.PlaySound(AudioPath.Graspcard);
                    Reset();
                    func();
                })
        );
    }

    static void Round(Transform stack, Direction seat, float degrees)
    {
        stack.LocalRotation = new(0, Hand3D.Facing(seat) + degrees, 0);
        stack.LocalPosition = new(0, Lift * MathF.Sin(degrees / 90 * MathF.PI), 0);
    }

    /// <summary>Two that change places pass each other, each on its own right.</summary>
    static void Over(Transform stack, Direction seat, float share)
    {
        var arc = MathF.Sin(share * MathF.PI);
        stack.LocalPosition = Vector3.Transform(
            new(Aside * arc, OverLift * arc, -2 * FromMiddle * share),
            Matrix4x4.CreateRotationY(Hand3D.Facing(seat) * MathF.PI / 180)
        );
    }

    ChangeAni Motion(Direction seat) => stacks[seat].Object.GetComponent<ChangeAni>()!;

    static void AddMotions(Transform stack, Direction seat)
    {
        var animator = stack.Object.AddComponent<Animator>();
        animator.AddClip(ChangeAni.Left, Length - 0.3f, share => Round(stack, seat, 90 * Eases.InOutSine(share)));
        animator.AddClip(ChangeAni.Right, Length - 0.3f, share => Round(stack, seat, -90 * Eases.InOutSine(share)));
        animator.AddClip(ChangeAni.Across, SidesLater + 0.2f, share => Over(stack, seat, Eases.InOutSine(share)));
        stack.Object.AddComponent<ChangeAni>();
    }

    /// <summary>Gold dust shows which way they go.</summary>
    void Shine(string clip)
    {
        if (View is not { } table || !App.LocalStorage.GetBool(LocalStorageKey.EffectEnable))
            return;
        shine = new SceneObject(clip, table.Transform);
        shine.AddComponent<EffectModel>().Clip = clip;
    }

    public virtual void Reset()
    {
        ClearSequences();
        if (shine?.IsAlive() == true)
            shine.Destroy();
        shine = null;
        foreach (var card in cards)
            CardManager.Instance.RecycleCard3D(card);
        cards.Clear();
        foreach (var stack in stacks.Values)
            if (stack.Object.IsAlive())
                stack.Object.Destroy();
        stacks.Clear();
    }

    protected override void OnDestroy()
    {
        stacks.Clear();
        base.OnDestroy();
    }
}
