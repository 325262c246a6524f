/*
 * Records the suit a player gives up and shows it as a badge at that player's seat. ShowQueMenMark
 * either places the badge at once or, for the local player's first choice outside a replay, hands
 * the placing to PlayQueMenAni as a callback that runs on landing. The flight's picture and burst
 * are listed in aniObjects until they land, so that DropFlights can destroy whatever is still
 * under way.
 */
using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>Each player's missing suit. The local player's flies from the pressed button to the seat.</summary>
public partial class ScmjGameUIViewCompt
{
    const float MillisecondsPerUnit = 0.7f;
    const int Characters = 1,
        Bamboo = 3;

    readonly List<SceneObject> aniObjects = [];

    /// <summary>The picture hangs this far below the badge's own place.</summary>
    static readonly Vector3 belowBadge = new(0, -10, 0);

    /// <summary>Beside the picture; at the far side on its corner, since the hand ends right beside it.</summary>
    static Vector3 GetQueIconPos(Direction direction) =>
        direction == Direction.Top ? new(-36, -22, 0) : new(direction is Direction.Front or Direction.Left ? 57 : -57, 7, 0);

    public void ShowQueMenMark(long uid, int suit)
    {
        if (!GameUtils.IsAreaScMj() || GetGameModel() is not { } table)
            return;
        // Stored before the seat is looked up, so the record is kept even when no seat is shown.
        if (table.GetPartnerInfo(uid) is { } record)
            record.ShortCard = suit;
        var direction = table.GetPlayerRelativeDirection(uid);
        if (SeatAt(direction) is not { } seat)
            return;
        if (uid == GameContext.Uid && !hasPlayMyAni && GameUtils.GetHomeType() != HomeType.REPLAY)
            PlayQueMenAni(direction, seat, suit, Place);
        else
            Place();

        void Place()
        {
            var badge = BadgeOf(direction, seat);
            // Any other number leaves the badge's picture as it was, but the badge is still moved
            // and shown.
            if (suit is >= Characters and <= Bamboo)
                badge.SetValue($"game_dq_icon_0{suit}");
            badge.Transform.LocalPosition = GetQueIconPos(direction);
            badge.Object.SetActive(true);
        }
    }

    void PlayQueMenAni(Direction direction, SeatIcon seat, int suit, Action then)
    {
        if (GetGameUIView() is not { } overlay)
            return;
        // Set at the start, so a repeated call for the local player places the badge directly
        // instead of starting a second flight.
        hasPlayMyAni = true;
        queMenMarkMap.GetValueOrDefault(direction)?.Object.SetActive(false);

        var flying = new SceneObject("FlyingSuit", overlay.Transform);
        aniObjects.Add(flying);
        var picture = flying.AddComponent<Image>();
        picture.TakesPresses = false;
        picture.Sprite = suit is >= Characters and <= Bamboo ? $"game_dq_show_0{suit}" : "clear";
        picture.SetNativeSize();
        var place = flying.Transform;
        place.LocalPosition = overlay.Transform.ToLocal(ScmjMissCardTypeWindow.grapPos);
        place.LocalScale = new(0.2f, 0.2f, 1);
        // In the overlay's space, like the start. For the front seat the offsets add up to (57,
        // -3).
        var target = overlay.Transform.ToLocal(seat.Transform.Position) + GetQueIconPos(direction) + belowBadge;
        var way = Vector2.Distance(new(place.LocalPosition.X, place.LocalPosition.Y), new(target.X, target.Y));
        // Seconds, held between 0.4 and 0.7: 800 units give 560 ms, so 0.56, while 300 units would
        // give 210 ms and are raised to 0.4.
        var time = Math.Clamp(way * MillisecondsPerUnit, 400, 700) / 1000;
        var burst = Burst(overlay, place.LocalPosition, 4);

        AddSequence(
            Stage
                .Tweens.Sequence()
                .Append(Tween.Scale(place, Vector3.One, 0.2f).With(Eases.InSine))
                .AppendInterval(0.3f)
                .Append(Tween.Scale(place, new Vector3(36 / place.Width, 38 / place.Height, 1), time))
                .Join(Tween.MoveLocal(place, target, time))
                .AppendCallback(() =>
                {
                    (burst.Transform.LocalPosition, burst.Transform.LocalScale) = (target, Vector3.One);
                    burst.Play("tsdp01");
                    // Added only now, because the same figure has already played at the start, and
                    // finishing there would have destroyed it before the landing.
                    burst.OnComplete.AddListener(burst.Object.Destroy);
                    aniObjects.Remove(burst.Object);
                    aniObjects.Remove(flying);
                    flying.Destroy();
                    then();
                })
                .With(Eases.InSine)
        );
    }

    /// <summary>A flash where something starts or lands.</summary>
    Figure Burst(GameUIView overlay, Vector3 place, float scale)
    {
        var made = new SceneObject("Burst", overlay.Transform);
        aniObjects.Add(made);
        made.Transform.LocalPosition = place;
        made.Transform.LocalScale = new(scale, scale, 1);
        var figure = made.AddComponent<Figure>();
        figure.Source = "tingEffect";
        figure.Play("tsdp01");
        return figure;
    }

    void DropFlights()
    {
        // The list may still hold objects that were destroyed elsewhere, hence the check.
        foreach (var flying in aniObjects)
            if (flying.IsAlive())
                flying.Destroy();
        aniObjects.Clear();
    }
}
