using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The exchange of three tiles: who has chosen lays them before him, face down; then all wander round the table's middle to those
/// who get them.
/// </summary>
public class ScmjChangeCardAniView : BaseBehaviour
{
    const int Tiles = 3;
    const float FromMiddle = 0.5f, Step = 1.06f, Before = 0.2f, Length = 1.3f, SidesLater = 0.5f, Lift = 0.05f;

    static readonly Direction[] seats = [Direction.Front, Direction.Right, Direction.Top, Direction.Left];

    readonly Dictionary<Direction, Transform> stacks = [];
    readonly List<BaseCard3D> cards = [];

    /// <summary>The seat has laid its tiles down.</summary>
    public virtual void ShowCardByDir(Direction dir)
    {
        if (View is not { } table || dir == Direction.Unknown || stacks.ContainsKey(dir)) return;
        // It turns round the middle of the table, and the tiles with it.
        var home = stacks[dir] = new SceneObject($"{dir}Exchange", table.Transform).Transform;
        home.LocalRotation = new(0, Hand3D.Facing(dir), 0);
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
        foreach (var seat in seats) ShowCardByDir(seat);
        App.AudioManager.PlaySound(AudioPath.Paihuadong);
        foreach (var (seat, stack) in stacks)
        {
            var across = type == (int)ChangeCardType.DuiJia;
            var later = across && (seat is Direction.Left or Direction.Right);
            Wander(stack, across ? 180 : type == (int)ChangeCardType.ShunShizhen ? 90 : -90, Before + (later ? SidesLater : 0), across ? Length - SidesLater : Length - 0.3f);
        }
        AddSequence(Stage.Tweens.Sequence().AppendInterval(Before + Length).AppendCallback(() =>
        {
            Reset();
            func();
        }));
    }

    void Wander(Transform stack, float degrees, float delay, float seconds)
    {
        var from = stack.LocalRotation.Y;
        AddSequence(Stage.Tweens.Sequence().AppendInterval(delay).Append(Tween.Value(stack, () => 0, share =>
        {
            stack.LocalRotation = new(0, from + degrees * share, 0);
            stack.LocalPosition = new Vector3(0, Lift * MathF.Sin(share * MathF.PI), 0);
        }, 1, seconds).With(Eases.InOutSine)));
    }

    public virtual void Reset()
    {
        ClearSequences();
        foreach (var card in cards) CardManager.Instance.RecycleCard3D(card);
        cards.Clear();
        foreach (var stack in stacks.Values) if (stack.Object.IsAlive()) stack.Object.Destroy();
        stacks.Clear();
    }

    protected override void OnDestroy()
    {
        stacks.Clear();
        base.OnDestroy();
    }
}
