using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Where the player sees a claimed tile before it moves to its meld or to the winner.</summary>
public sealed partial class GameView3D
{
    /// <summary>Where the player sees the tile if it is the last discard of whoever discarded it.</summary>
    internal Matrix4x4? InRiver(Bean_Card_HandCardInfo tile) => LastDiscard(tile)?.Seen;

    /// <summary>The winning tile sets off from its river, which keeps the place until the dealt-in effect is over.</summary>
    internal Matrix4x4? TakeFromRiver(Bean_Card_HandCardInfo tile)
    {
        if (LastDiscard(tile) is not { } taken)
            return null;
        var place = taken.Seen;
        taken.Take();
        return place;
    }

    BaseRiverItem3D? LastDiscard(Bean_Card_HandCardInfo tile) =>
        Model?.GetPlayerRelativeDirection(tile.Uid) is { } seat
        && cardRiverViewMap.GetValueOrDefault(seat)?.GetLastCard() is BaseRiverItem3D last
        && last.CardInfo.Sid == tile.Sid
            ? last
            : null;

    /// <summary>Where the tiles of a seat's new meld are seen as long as river and hand still have them.</summary>
    internal MeldOrigin OriginOf(Bean_Card_FuuroCardInfo meld, Direction seat) =>
        new(
            meld.CardList.Select(InRiver).FirstOrDefault(place => place != null),
            handCardViewMap.GetValueOrDefault(seat) is BaseHandView3D hand ? [.. hand.PlacesOf(meld)] : []
        );
}
