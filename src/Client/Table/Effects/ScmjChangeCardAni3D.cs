using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>The exchange on the 3D table: four stacks of three face-down tiles that move round the table's middle, or across it.</summary>
public sealed class ScmjChangeCardAni3D : BaseBehaviour
{
    const int Tiles = 3;
    const float FromMiddle = 0.5f,
        Step = 1.06f,
        Length = 1.3f,
        SidesLater = 0.5f,
        Lift = 0.05f,
        OverLift = 0.16f,
        Aside = 0.17f,
        HandFromMiddle = 0.96f,
        Reach = 0.25f;

    static readonly Vector3 overTheWall = new(0, 0.16f, 0);

    readonly Dictionary<Direction, Transform> stacks = [];
    readonly List<BaseCard3D> CardList = [];
    SceneObject? shine;

    /// <summary>Shows the stack of one seat.</summary>
    public void ShowCardByDir(Direction dir)
    {
        if (dir is < Direction.Front or > Direction.Left || stacks.ContainsKey(dir))
            return;
        // The stack rotates around the table's centre, and its tiles turn with it.
        var home = stacks[dir] = new SceneObject($"{dir}Exchange", Transform).Transform;
        home.LocalRotation = new(0, Hand3D.Facing(dir), 0);
        AddMotions(home, dir);
        for (var i = 0; i < Tiles; i++)
        {
            var card = CardManager.Instance.BuildCard3d(true);
            CardList.Add(card);
            card.Transform.SetParent(home);
            card.SetLayer(LayerTag.Card);
            Carry(card, i, toHand: false);
        }
        App.AudioManager.PlaySound(AudioPath.Chupai);
    }

    /// <summary>Brings a stack's tile from the hand behind it to the table, or back.</summary>
    void Carry(BaseCard3D card, int i, bool toHand)
    {
        Put(!toHand);
        var start = card.Transform.World;
        Put(toHand);
        AddSequence(Stage.Tweens.Play(TileTravel.From(card, start, Reach, overTheWall)));

        void Put(bool inHand)
        {
            var size = CardManager.GetCardSize(true);
            var x = (i - 1) * Step * size.X;
            card.Transform.LocalPosition = inHand ? new(x, size.Y / 2, HandFromMiddle) : new(x, size.Z / 2, FromMiddle);
            card.Transform.LocalRotation = new(inHand ? 0 : 90, 0, 0);
        }
    }

    /// <summary>Moves the stacks that are shown and calls <paramref name="func"/> when they arrive; at once for an unknown type.</summary>
    public void Play(int type, Action func)
    {
        (Action<ChangeAni> Start, string Effect)? way = (ChangeCardType)type switch
        {
            ChangeCardType.NiShizhen => (motion => motion.PlayR(), "exchange-right"),
            ChangeCardType.ShunShizhen => (motion => motion.PlayL(), "exchange-left"),
            ChangeCardType.DuiJia => (motion => motion.PlayS(), "exchange-across"),
            _ => null,
        };
        if (way is not var (start, effect))
        {
            func();
            return;
        }
        // Across the table the side stacks wait, so that the two pairs do not meet in the middle.
        var late = stacks.Keys.ToLookup(seat => type == (int)ChangeCardType.DuiJia && seat is Direction.Left or Direction.Right);
        Move(late[false]);
        App.AudioManager.PlaySound(AudioPath.Fapai);
        Shine(effect);
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(SidesLater)
                .AppendCallback(() => Move(late[true]))
                .AppendInterval(Length - SidesLater - Reach)
                .AppendCallback(() =>
                {
                    // Stacks that cross the table are still on their way.
                    if (type != (int)ChangeCardType.DuiJia)
                        for (var i = 0; i < CardList.Count; i++)
                            Carry(CardList[i], i % Tiles, toHand: true);
                })
                .AppendInterval(Reach)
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
                start(Motion(seat));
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

    ChangeAni Motion(Direction seat) => stacks[seat].Object.GetComponent<ChangeAni>()!;

    static void AddMotions(Transform stack, Direction seat)
    {
        var animator = stack.Object.AddComponent<Animator>();
        animator.AddClip(ChangeAni.Left, Length - 0.3f, share => Round(stack, seat, 90 * Eases.InOutSine(share)));
        animator.AddClip(ChangeAni.Right, Length - 0.3f, share => Round(stack, seat, -90 * Eases.InOutSine(share)));
        animator.AddClip(ChangeAni.Across, SidesLater + 0.2f, share => Over(stack, seat, Eases.InOutSine(share)));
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
        foreach (var stack in stacks.Values)
            if (stack.Object.IsAlive())
                stack.Object.Destroy();
        stacks.Clear();
    }
}
