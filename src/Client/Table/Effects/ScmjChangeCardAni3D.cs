using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>The exchange on the 3D table: four stacks of three face-down tiles that move round the table's middle, or across it.</summary>
public sealed class ScmjChangeCardAni3D : BaseBehaviour
{
    const int Tiles = 3;

    /// <summary>How far a stack lies from the table's middle.</summary>
    const float FromMiddle = 0.5f;

    /// <summary>How far its tiles lie from each other, in tile widths.</summary>
    const float Step = 1.06f;

    /// <summary>How long the exchange takes, in seconds.</summary>
    internal const float Length = 1.3f;

    /// <summary>How much later the side seats' stacks start across the table.</summary>
    const float SidesLater = 0.5f;

    /// <summary>How high a stack rises on its way round the table, and across it.</summary>
    const float Lift = 0.05f,
        OverLift = 0.16f;

    /// <summary>How far beside the middle a stack passes the one that comes towards it.</summary>
    const float Aside = 0.17f;

    /// <summary>How long a stack is on its way, in seconds.</summary>
    const float RoundTime = 1.25f,
        AcrossTime = 0.75f;

    static readonly Vector3 faceDown = new(90, 0, 0);

    readonly Dictionary<Direction, Transform> stacks = [];
    readonly List<BaseCard3D> CardList = [];
    SceneObject? shine;

    /// <summary>Lays one seat's tiles on the table.</summary>
    /// <param name="dir">Whose.</param>
    /// <param name="isAni">Let them come from the hand.</param>
    public void ShowCardByDir(Direction dir, bool isAni = true)
    {
        if (dir is < Direction.Front or > Direction.Left || stacks.ContainsKey(dir))
            return;
        // The stack rotates around the table's centre, and its tiles turn with it.
        var home = stacks[dir] = new SceneObject($"{dir}Exchange", Transform).Transform;
        home.LocalRotation = Turn(dir);
        AddMotions(home, dir);
        var laid = new BaseCard3D[Tiles];
        for (var i = 0; i < Tiles; i++)
        {
            var card = laid[i] = CardManager.Instance.BuildCard3d(true);
            card.Transform.SetParent(home);
            (card.Transform.LocalPosition, card.Transform.LocalRotation) = (Place(i), faceDown);
            card.SetLayer(LayerTag.Card);
        }
        CardList.AddRange(laid);
        if (HandOf(dir)?.LayOut(laid) is { } way)
        {
            AddSequence(way);
            if (!isAni)
                way.Complete();
        }
        App.AudioManager.PlaySound(AudioPath.Chupai);
    }

    static BaseHandView3D? HandOf(Direction seat) => TableNow.View?.handCardViewMap.GetValueOrDefault(seat) as BaseHandView3D;

    static Vector3 Turn(Direction seat) => new(0, Hand3D.Facing(seat), 0);

    /// <summary>The place of a stack's tile, in the order of the hand behind it.</summary>
    static Vector3 Place(int i)
    {
        var size = CardManager.GetCardSize(true);
        return new((Tiles / 2 - i) * Step * size.X, size.Z / 2, FromMiddle);
    }

    /// <summary>Lets a hand take the tiles that it has received from where they lay before it.</summary>
    /// <param name="seat">Whose.</param>
    /// <param name="sids">The tiles, where they are known.</param>
    public static void TakeUp(Direction seat, IReadOnlyList<int> sids) =>
        HandOf(seat)
            ?.TakeUp(
                [
                    .. Enumerable
                        .Range(0, Tiles)
                        .Select(i => Space.Place(Place(i), faceDown, CardManager.GetCardScale()) * Space.Turn(Turn(seat))),
                ],
                sids
            );

    /// <summary>Moves the stacks that are shown and calls <paramref name="func"/> when they arrive; at once for an unknown type.</summary>
    public void Play(int type, Action func)
    {
        var effect = (ChangeCardType)type switch
        {
            ChangeCardType.NiShizhen => "exchange-right",
            ChangeCardType.ShunShizhen => "exchange-left",
            ChangeCardType.DuiJia => "exchange-across",
            _ => null,
        };
        if (effect == null)
        {
            func();
            return;
        }
        // Across the table the side stacks wait, so that the two pairs do not meet in the middle.
        var late = stacks.Keys.Where(seat => type == (int)ChangeCardType.DuiJia && seat is Direction.Left or Direction.Right).ToArray();
        Move(stacks.Keys.Except(late));
        App.AudioManager.PlaySound(AudioPath.Fapai);
        Shine(effect);
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(SidesLater)
                .AppendCallback(() => Move(late))
                .AppendInterval(Length - SidesLater)
                .AppendCallback(() =>
                {
                    App.AudioManager.PlaySound(AudioPath.Graspcard);
                    Reset();
                    func();
                })
        );

        void Move(IEnumerable<Direction> seats)
        {
            foreach (var seat in seats)
                Start(stacks[seat].Object.GetComponent<ChangeAni>()!, (ChangeCardType)type);
        }
    }

    static void Round(Transform stack, Direction seat, float degrees)
    {
        stack.LocalRotation = new(0, Hand3D.Facing(seat) + degrees, 0);
        stack.LocalPosition = new(0, Lift * MathF.Sin(MathF.Abs(degrees) / 90 * MathF.PI), 0);
    }

    /// <summary>Two stacks that swap places pass each other, each keeping to its right.</summary>
    static void Over(Transform stack, Direction seat, float share)
    {
        var arc = MathF.Sin(share * MathF.PI);
        stack.LocalPosition = Vector3.Transform(
            new(Aside * arc, OverLift * arc, -2 * FromMiddle * share),
            Matrix4x4.CreateRotationY(Hand3D.Facing(seat) * MathF.PI / 180)
        );
    }

    static void Start(ChangeAni motion, ChangeCardType type)
    {
        switch (type)
        {
            case ChangeCardType.NiShizhen:
                motion.PlayR();
                break;
            case ChangeCardType.ShunShizhen:
                motion.PlayL();
                break;
            default:
                motion.PlayS();
                break;
        }
    }

    static void AddMotions(Transform stack, Direction seat)
    {
        var animator = stack.Object.AddComponent<Animator>();
        animator.AddClip(ChangeAni.Left, RoundTime, share => Round(stack, seat, 90 * Eases.InOutSine(share)));
        animator.AddClip(ChangeAni.Right, RoundTime, share => Round(stack, seat, -90 * Eases.InOutSine(share)));
        animator.AddClip(ChangeAni.Across, AcrossTime, share => Over(stack, seat, Eases.InOutSine(share)));
        stack.Object.AddComponent<ChangeAni>();
    }

    /// <summary>Adds a trail of gold dust that shows the direction.</summary>
    void Shine(string clip)
    {
        shine = new SceneObject(clip, Transform);
        shine.AddComponent<EffectModel>().Clip = clip;
    }

    public void Reset()
    {
        ClearSequences();
        if (shine?.IsAlive() == true)
            shine.Destroy();
        shine = null;
        foreach (var card in CardList)
            CardManager.Instance.RecycleCard3D(card);
        CardList.Clear();
        foreach (var seat in stacks.Keys)
            HandOf(seat)?.ShowLaidOut();
        foreach (var stack in stacks.Values)
            if (stack.Object.IsAlive())
                stack.Object.Destroy();
        stacks.Clear();
    }
}
