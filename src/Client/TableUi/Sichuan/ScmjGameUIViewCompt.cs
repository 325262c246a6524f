using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>
/// The Sichuan seat widgets: who is still choosing tiles or a suit, each missing suit, each seat's outcome, and the recharge
/// countdown of a broke player.
/// </summary>
public class ScmjGameUIViewCompt : BaseGameUIViewCompt
{
    /// <summary>The first and the last of the suits' numbers.</summary>
    const int Characters = 1,
        Bamboo = 3;

    /// <summary>The flying picture lands this far below the badge's own place.</summary>
    static readonly Vector3 belowBadge = new(0, -10, 0);

    /// <summary>By seat; made when first needed.</summary>
    readonly Dictionary<Direction, ScmjQueMen> queMenMarkMap = [];
    readonly Dictionary<Direction, int> rechargeTimes = [];

    /// <summary>The local player's suit has flown in.</summary>
    [SetByCode]
    public bool hasPlayMyAni;

    SuitFlight? flight;

    public override void Init(object?[] datas) => playType = PlayType.AreaSc;

    static IEnumerable<Direction> Others => [Direction.Right, Direction.Top, Direction.Left];

    static SeatIcon? SeatAt(Direction direction) => GetGameUIView()?.seats.At(direction) is { Shown: true } seat ? seat : null;

    // ---- still choosing ----

    /// <param name="type"><see cref="ScmjGameControllerCompt.ForExchange"/> or <see cref="ScmjGameControllerCompt.ForSuit"/>.</param>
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
            badge.SetValue(type == ScmjGameControllerCompt.ForExchange ? ScmjQueMen.ChoosesTiles : ScmjQueMen.ChoosesSuit);
            badge.Transform.LocalPosition = GetOtherPlayerTipsPos(direction, seat);
            badge.Object.SetActive(true);
        }
    }

    public void HideOhterPlayerState(long uid, int type)
    {
        if (GetGameModel()?.GetPlayerRelativeDirection(uid) is { } seat && Others.Contains(seat))
            queMenMarkMap
                .GetValueOrDefault(seat)
                ?.SetValue(type == ScmjGameControllerCompt.ForExchange ? ScmjQueMen.HasTiles : ScmjQueMen.HasSuit);
    }

    /// <summary>Keeps the far seat's choosing badge in the middle when the screen's size has moved the seat.</summary>
    public override void FitScreen()
    {
        if (queMenMarkMap.GetValueOrDefault(Direction.Top) is { Bg.Object.ActiveSelf: true } badge && SeatAt(Direction.Top) is { } seat)
            badge.Transform.LocalPosition = GetOtherPlayerTipsPos(Direction.Top, seat);
    }

    /// <summary>Towards the middle of the table, under the tip that points to the rules; at the far side right in the middle.</summary>
    static Vector3 GetOtherPlayerTipsPos(Direction direction, SeatIcon seat) =>
        new(
            direction switch
            {
                Direction.Right => -177,
                Direction.Left => 85,
                Direction.Top => -seat.Transform.LocalPosition.X / seat.Transform.LocalScale.X,
                _ => 0,
            },
            direction == Direction.Top ? 0 : -16,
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

    // ---- the missing suit ----

    public void ShowQueMenMark(long uid, int suit)
    {
        if (!GameUtils.IsAreaScMj() || GetGameModel() is not { } table)
            return;
        if (table.GetPartnerInfo(uid) is { } record)
            record.ShortCard = suit;
        var direction = table.GetPlayerRelativeDirection(uid);
        if (SeatAt(direction) is not { } seat)
            return;
        if (uid == GameContext.Uid && !hasPlayMyAni && !TableNow.IsReplay)
            PlayQueMenAni(direction, seat, suit, Place);
        else
            Place();

        void Place()
        {
            var badge = BadgeOf(direction, seat);
            if (suit is >= Characters and <= Bamboo)
                badge.ShowSuit(suit);
            badge.Transform.LocalPosition = GetQueIconPos(direction);
            badge.Object.SetActive(true);
        }
    }

    /// <summary>Flies the local player's suit from the pressed button to the seat.</summary>
    void PlayQueMenAni(Direction direction, SeatIcon seat, int suit, Action landed)
    {
        if (GetGameUIView() is not { } overlay)
            return;
        hasPlayMyAni = true;
        queMenMarkMap.GetValueOrDefault(direction)?.Object.SetActive(false);
        flight = SuitFlight.Start(
            overlay,
            suit is >= Characters and <= Bamboo ? $"game_dq_show_0{suit}" : "clear",
            overlay.Transform.ToLocal(ScmjMissCardTypeWindow.grapPos),
            overlay.Transform.ToLocal(seat.Transform.Position) + GetQueIconPos(direction) + belowBadge,
            landed
        );
    }

    /// <summary>Beside the portrait; at the far side on its corner, since the hand ends right beside it.</summary>
    static Vector3 GetQueIconPos(Direction direction) =>
        direction == Direction.Top ? new(-36, -22, 0) : new(direction is Direction.Front or Direction.Left ? 57 : -57, 7, 0);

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
        if (time < 1 || GetGameUIView()?.seats.At(direction) is not { } seat)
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
        foreach (var direction in GameUtils.GetDirectionArray())
        {
            if (rechargeTimes.GetValueOrDefault(direction) is not (> 0 and var left) || overlay.seats.At(direction) is not { } seat)
                continue;
            rechargeTimes[direction] = --left;
            seat.OnChargeTimeNumber.SetText($"({left})");
            if (direction == Direction.Front && App.AlmsMgr.brokeTime != -1) // -1: he is not broke any more
                App.AlmsMgr.brokeTime = left;
        }
    }

    public virtual void ClearCharge(Direction direction) => GetGameUIView()?.seats.At(direction)?.OnCharge.SetActive(false);

    public void ShowPlayerBroken(Direction direction) => GetGameUIView()?.seats.At(direction)?.BrokeIcon.SetActive(true);

    // ---- new round ----

    public override void Reset()
    {
        flight?.Object.Destroy();
        flight = null;
        foreach (var badge in queMenMarkMap.Values)
            if (badge.IsAlive())
                badge.Object.SetActive(false);
        if (GetGameUIView() is not { IsGoing: false } overlay)
            return;
        foreach (var direction in GameUtils.GetDirectionArray())
        {
            overlay.seats.At(direction)?.BrokeIcon.SetActive(false);
            ClearCharge(direction);
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Reset();
    }
}
