using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>
/// The Sichuan seat widgets: who is still choosing tiles or a suit, each missing suit, each seat's outcome, and the recharge
/// countdown of a broke player.
/// </summary>
public partial class ScmjGameUIViewCompt : BaseGameUIViewCompt
{
    const int ForExchange = 1;

    /// <summary>By seat; made when first needed.</summary>
    readonly Dictionary<Direction, ScmjQueMen> queMenMarkMap = [];
    readonly Dictionary<Direction, int> rechargeTimes = [];

    /// <summary>The local player's suit has flown in.</summary>
    [SetByCode]
    public bool hasPlayMyAni;

    public override void Init(object?[] datas) => playType = PlayType.AreaSc;

    static IEnumerable<Direction> Others => [Direction.Right, Direction.Top, Direction.Left];

    static SeatIcon? SeatAt(Direction direction) => GetGameUIView()?.GetIconByDirection(direction) is { Shown: true } seat ? seat : null;

    // ---- still choosing ----

    /// <param name="type">1 the exchange, 2 the missing suit.</param>
    /// <param name="map">Who is done. It is shown with the next call for each of them.</param>
    public void ShowOtherPlayerState(int type, IDictionary<long, bool>? map)
    {
        if (!GameUtils.IsAreaScMj())
            return;
        foreach (var direction in Others)
        {
            if (SeatAt(direction) is not { } seat)
                continue;
            var badge = BadgeOf(direction, seat);
            badge.SetValue(type == ForExchange ? "dj_xpz" : "dj_dqz");
            badge.Transform.LocalPosition = GetOtherPlayerTipsPos(direction, seat);
            badge.Object.SetActive(true);
        }
    }

    public void HideOhterPlayerState(long uid, int type)
    {
        if (GetGameModel()?.GetPlayerRelativeDirection(uid) is { } seat && Others.Contains(seat))
            queMenMarkMap.GetValueOrDefault(seat)?.SetValue(type == ForExchange ? "dj_xpw" : "dj_dqw");
    }

    /// <summary>Keeps the far seat's choosing badge in the middle when the screen's size has moved the seat.</summary>
    public override void FitScreen()
    {
        if (queMenMarkMap.GetValueOrDefault(Direction.Top) is { Bg.Object.ActiveSelf: true } badge && SeatAt(Direction.Top) is { } seat)
            badge.Transform.LocalPosition = GetOtherPlayerTipsPos(Direction.Top, seat);
    }

    /// <summary>Towards the middle of the table; at the far side right in the middle.</summary>
    static Vector3 GetOtherPlayerTipsPos(Direction direction, SeatIcon seat) =>
        new(
            direction switch
            {
                Direction.Right => -177,
                Direction.Left => 85,
                Direction.Top => -seat.Transform.LocalPosition.X / seat.Transform.LocalScale.X,
                _ => 0,
            },
            0,
            0
        );

    ScmjQueMen BadgeOf(Direction direction, SeatIcon seat)
    {
        if (queMenMarkMap.TryGetValue(direction, out var known))
            return known;
        var made = Templates.Instantiate<ScmjQueMen>("table/ScmjQueMen", seat.Transform);
        made.Bg.Transform.LocalPosition = direction switch
        {
            Direction.Right => new(15, 7, 0),
            Direction.Left => new(92, 7, 0),
            Direction.Top => new(-2, -35, 0),
            _ => Vector3.Zero,
        };
        return queMenMarkMap[direction] = made;
    }

    // ---- seat outcome ----

    public virtual void ShowEndState(Direction direction, EndType type, int index) =>
        GetGameUIView()?.endFlags.Show(direction, type, index);

    /// <summary>After a win the rules play for the player, and a broke one is out, so auto-play cannot be toggled.</summary>
    public void HuAutoPlay() => GetGameUIView()?.autoPlay.HideSwitch();

    // ---- broke ----

    /// <param name="direction">Whose.</param>
    /// <param name="time">Seconds to recharge.</param>
    public virtual void ShowCharge(Direction direction, int time)
    {
        if (time < 1 || GetGameUIView()?.GetIconByDirection(direction) is not { } seat)
            return;
        rechargeTimes[direction] = time;
        seat.OnChargeTimeNumber.SetText($"({time})");
        // The local player sees the countdown in a window instead.
        if (direction == Direction.Front)
            App.AlmsMgr.brokeTime = time;
        else
            seat.OnCharge.SetActive(true);
    }

    /// <summary>Updates the recharge countdown, once a second.</summary>
    public virtual void UpdateCharge()
    {
        if (GetGameUIView() is not { } overlay)
            return;
        foreach (var direction in overlay.GetDirectionArray())
        {
            if (
                rechargeTimes.GetValueOrDefault(direction) is not (> 0 and var left)
                || overlay.GetIconByDirection(direction) is not { } seat
            )
                continue;
            rechargeTimes[direction] = --left;
            seat.OnChargeTimeNumber.SetText($"({left})");
            if (direction == Direction.Front && App.AlmsMgr.brokeTime != -1)
                App.AlmsMgr.brokeTime = left;
        }
    }

    public virtual void ClearCharge(Direction direction) => GetGameUIView()?.GetIconByDirection(direction)?.OnCharge.SetActive(false);

    public void ShowPlayerBroken(Direction direction) => GetGameUIView()?.GetIconByDirection(direction)?.BrokeIcon.SetActive(true);

    // ---- new round ----

    public override void Reset()
    {
        ClearSequences();
        foreach (var badge in queMenMarkMap.Values)
            if (badge.IsAlive())
                badge.Object.SetActive(false);
        DropFlights();
        if (GetGameUIView() is not { IsGoing: false } overlay)
            return;
        foreach (var direction in overlay.GetDirectionArray())
        {
            overlay.GetIconByDirection(direction)?.BrokeIcon.SetActive(false);
            ClearCharge(direction);
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Reset();
    }
}

/// <summary>A badge at a seat: still choosing, done, or the suit given up.</summary>
public sealed class ScmjQueMen : BaseBehaviour
{
    public Image Bg = null!,
        ready = null!,
        unready = null!,
        quemen = null!;
    public SceneObject gou = null!;

    /// <param name="name">The sprite that says it.</param>
    public void SetValue(string name)
    {
        var (choosing, done, suit) = (
            name is "dj_xpz" or "dj_dqz",
            name is "dj_xpw" or "dj_dqw",
            name.StartsWith("game_dq_icon_", StringComparison.Ordinal)
        );
        Bg.Object.SetActive(choosing || done);
        Show(unready, choosing);
        Show(ready, done);
        gou.SetActive(done);
        Show(quemen, suit);

        void Show(Image image, bool shown)
        {
            image.Object.SetActive(shown);
            if (shown)
                image.Sprite = name;
        }
    }
}
