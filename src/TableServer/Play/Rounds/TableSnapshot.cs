using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The state from which a reconnecting player's client rebuilds the table.</summary>
sealed class TableSnapshot(
    Room room,
    Board board,
    TableInfo info,
    Questions questions,
    TileExchange exchange,
    MissingSuits missingSuits,
    ReadyHands readyHands,
    ScoreJournal journal
)
{
    // The protocol's values for whose turn it is to act and which step of the action is pending.
    const int Polling = 2,
        Doing = 3;
    const int Nothing = 0,
        ChoosingTiles = 2,
        ChoosingAction = 5,
        Discarding = 7;

    /// <param name="result">The result of a round that is over.</param>
    public void AddTo(Res_Home_Reload snapshot, Player viewer, Push_Desk_RoundEndInfo? result)
    {
        snapshot.PartnerListInfo.AddRange(info.Partners);
        if (!board.IsDealt)
            return;
        var (self, wall) = (board.SeatOf(viewer)!, board.Wall);
        // Nobody sees which suits the others have named before all have.
        foreach (var partner in snapshot.PartnerListInfo)
            if (board.Stage == Stage.MissingSuit && partner.Uid != self.Uid)
                partner.ShortCard = 0;

        snapshot.DeskInfo = Desk(self);
        snapshot.RoundInfo = info.Round;
        snapshot.WallInfo = info.Wall();
        snapshot.RiverInfo = info.Rivers();
        snapshot.FuuroInfo = new();
        // After a Sichuan round the client cannot tell which kong was robbed, so it gets the melds as they really are.
        var asLaid = !board.IsOver || board.Rules.Family == Family.Guangdong;
        foreach (var seat in board.Seats)
        {
            snapshot.FuuroInfo.PartnerFuuroMap[seat.Uid] = asLaid ? ToProtocol.MeldsAsLaid(seat, wall) : ToProtocol.Melds(seat, wall);
            snapshot.HandCardInfo[seat.Uid] = ToProtocol.Hand(seat, wall, seat == self || seat.OpenHand > 1 || board.IsOver);
            snapshot.HandCardNumInfo[seat.Uid] = seat.Hand.Count;
            if (board.Rules.SetAside != 0)
                snapshot.RedDragonCountMap[seat.Uid] = seat.SetAside;
            if (seat.PassedWins > 0)
                snapshot.GuoHuCountMap[seat.Uid] = seat.PassedWins;
            if (seat.OpenHand > 1)
                snapshot.MingPaiCountMap[seat.Uid] = seat.OpenHand;
        }
        snapshot.TryMingPai = self.WantsOpenHand ? 1 : 0;
        snapshot.JournalAccountInfoList.AddRange(journal.Entries(self));
        if (board.IsOver)
        {
            snapshot.RoundEndInfo = result;
            return;
        }
        if (board.Stage is Stage.Turns or Stage.Claims)
        {
            snapshot.LicenceInfo = Licence(self);
            // The waits from before the draw stay on screen until the discard.
            if (readyHands.HasTold(self) && (!self.MustDiscard || self.Drawn is not null))
                snapshot.LastTingInfo = readyHands.Waits(self, self.Drawn);
            snapshot.CurrentTingInfo = self.MustDiscard ? readyHands.Readiness(self) : snapshot.LastTingInfo;
        }
    }

    Bean_Desk_DeskInfo Desk(Seat viewer)
    {
        var desk = info.Desk;
        if (exchange.HasBegun)
            desk.ChangeCardInfo = exchange.Info(viewer);
        if (board.Stage == Stage.MissingSuit)
            desk.ShortCardInfo = missingSuits.Info();
        else if (board.Rules.MissingSuit)
            foreach (var seat in board.Seats)
                if (seat.MissingSuit != 0)
                    desk.ShortResult[seat.Uid] = seat.MissingSuit;
        return desk;
    }

    Bean_Desk_CurrentLicenceInfo Licence(Seat viewer)
    {
        var asked = questions.To(viewer);
        var licence = new Bean_Desk_CurrentLicenceInfo
        {
            LicenceOwner = new()
            {
                PartnerInfo = info.Partner(board.Turn),
                LicenceType = (int)Act.Turn,
                LicenceStatus = board.Stage == Stage.Claims ? Polling : Doing,
                ActionStatus = Discarding,
                CountdownTime = questions.To(board.Turn) is { } turn ? questions.Left(turn) : room.TimeToAct,
            },
        };
        if (asked is null)
        {
            // The viewer has no decision to make: it is another player's turn, or only others can claim.
            if (board.Stage != Stage.Claims && board.Turn == viewer)
                licence.LicenceOwner.ActionStatus = Nothing;
            return licence;
        }
        licence.HuMulti = asked.Win?.Total ?? 0;
        if (asked.Choices.Count > 0)
        {
            licence.LicenceOwner.PartnerInfo = info.Partner(viewer);
            licence.LicenceOwner.LicenceStatus = Doing;
            licence.LicenceOwner.ActionStatus = ChoosingTiles;
            licence.LicenceOwner.CountdownTime = questions.Left(asked);
            licence.CanSelectCardList.AddRange(asked.Choices.Select(ToProtocol.Choice));
            return licence;
        }
        if (asked.Kind == Ask.Discard)
            return licence;

        licence.ActionInfo = new() { Uid = viewer.Uid, CountdownTime = questions.Left(asked) };
        foreach (var offer in asked.Offers)
            licence.ActionInfo.ActionMap[(int)offer] = true;
        if (asked.Tile is { } tile)
            licence.ActionInfo.RiverCardInfo = info.Claimed(tile);
        else
            licence.LicenceOwner.ActionStatus = ChoosingAction;
        return licence;
    }
}
