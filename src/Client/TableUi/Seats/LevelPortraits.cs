using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>In a level, the seats are only portraits: the opponents have no names, and nobody plays for coins.</summary>
public sealed class LevelPortraits : OverlayElement
{
    public RoundImage frontLevelAvatar = null!,
        rightLevelAvatar = null!,
        topLevelAvatar = null!,
        leftLevelAvatar = null!;

    public override void Reset() => Object.SetActive(IsLevel);

    /// <summary>These two stand where the seats of other games do.</summary>
    public override void FitScreen()
    {
        Follow(frontLevelAvatar.Transform, Overlay.seats.frontIcon.Transform);
        Follow(topLevelAvatar.Transform, Overlay.seats.topIcon.Transform);

        static void Follow(Transform portrait, Transform seat)
        {
            portrait.AnchorMin = seat.AnchorMin;
            portrait.AnchorMax = seat.AnchorMax;
            portrait.AnchoredPosition = seat.AnchoredPosition;
        }
    }

    /// <summary>Loads the players' pictures.</summary>
    public override void Refresh()
    {
        if (!IsLevel)
            return;
        foreach (var direction in GameUtils.GetDirectionArray())
        {
            var url = direction == Direction.Front ? TableSeats.OwnPicture : Model?.GetPartnerInfoByDirection(direction)?.AvtarUrl;
            // Loading shows the placeholder first, so the same picture is not loaded again at each refresh.
            if (url is { Length: > 0 } && At(direction) is { } portrait && !portrait.CheckSameUrl(url))
                portrait.SetAsyncUrl(url);
        }
    }

    public RoundImage? At(Direction direction) =>
        direction switch
        {
            Direction.Front => frontLevelAvatar,
            Direction.Right => rightLevelAvatar,
            Direction.Top => topLevelAvatar,
            Direction.Left => leftLevelAvatar,
            _ => null,
        };
}
