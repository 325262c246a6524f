namespace Lumora.Client.Table;

/// <summary>The players of the round, and where each sits as the local player sees it.</summary>
public sealed partial class GameModel
{
    /// <summary>In the server's order.</summary>
    public Bean_Desk_PartnerInfo[]? partnerList;

    public void ResetPartnerListInfo(IEnumerable<Bean_Desk_PartnerInfo>? info) => partnerList = info?.ToArray();

    public int GetPlayerNums() => partnerList?.Length ?? 0;

    public Bean_Desk_PartnerInfo? GetPartnerInfo(long uid) => partnerList?.FirstOrDefault(seat => seat.Uid == uid);

    public Bean_Desk_PartnerInfo? GetPartnerInfoByWind(Wind wind) => partnerList?.FirstOrDefault(seat => seat.DoorWind == (int)wind);

    public Bean_Desk_PartnerInfo? GetPartnerInfoByDirection(Direction direction) =>
        partnerList?.FirstOrDefault(seat => GetPlayerRelativeDirection(seat.Uid) == direction);

    public Wind GetPlayerWind(long uid) => (Wind)(GetPartnerInfo(uid)?.DoorWind ?? 0);

    /// <summary>The next wind in the order of play sits to the right. A replay is watched from the dealer's seat when the local player took no part.</summary>
    public Direction GetPlayerRelativeDirection(long uid, long myUid = -1)
    {
        var own = (int)GetPlayerWind(myUid == -1 ? GameContext.Uid : myUid);
        var other = (int)GetPlayerWind(uid);
        if ((own == 0 || other == 0) && GameUtils.GetHomeType() == HomeType.REPLAY)
            own = (int)GetPlayerWind(diceInfo?.DealerUid ?? 0);
        if (own == 0 || other == 0)
            return Direction.Unknown;
        var players = GetPlayerNums();
        var steps = other - own;
        if (steps == 0)
            return Direction.Front;
        return players switch
        {
            4 => steps is 1 or -3 ? Direction.Right
            : steps is -1 or 3 ? Direction.Left
            : Direction.Top,
            3 => steps is 1 or -2 ? Direction.Right : Direction.Left,
            2 => Direction.Top,
            _ => Direction.Unknown,
        };
    }

    /// <summary>What the player's seat is called in the score flow.</summary>
    public string GetPlayerFangWei(long uid) => GameUtils.SeatName(GetPlayerRelativeDirection(uid));

    public void UpdatePartnerInfo(Bean_Desk_PartnerInfo info)
    {
        if (GetPartnerInfo(info.Uid) is { } seat)
            (seat.IsTrust, seat.IsAuto) = (info.IsTrust, info.IsAuto);
    }

    public void ResetPartnerTrust()
    {
        foreach (var seat in partnerList ?? [])
            seat.IsTrust = false;
    }
}
