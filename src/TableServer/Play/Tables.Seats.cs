using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Finding a seat and leaving it.</summary>
public sealed partial class Tables
{
    /// <summary>Room number to game type, for the robot-hosted friend rooms of the types that have no creation form.</summary>
    internal static readonly IReadOnlyDictionary<int, int> HostedRooms = new Dictionary<int, int>
    {
        [100015] = (int)GameType.TypeXueLiuChengHe,
        [100016] = (int)GameType.TypeXueZhanDaoDi,
        [100029] = (int)GameType.TYPE_CRAZYMJ,
        [100035] = (int)GameType.TYPE_HONGZHONGXUELIU,
    };

    /// <summary>Nobody may find strangers' rooms by trying all numbers.</summary>
    readonly Pace<(long Uid, string Address)> wrongNumbers = new(atOnce: 10, pause: 60_000);

    internal void Match(IPlayerLink link, int serverId)
    {
        // The coin tables are the owner's own.
        if (link.Entrance == Entrance.Guests || catalogue.Find(serverId) is not { } level)
        {
            Refuse(link, Refusal.NoSuchRoom);
            return;
        }
        var held = bank.Balance(link.Uid, level.Currency);
        Refusal? refusal =
            level.Locked ? Refusal.RoomLocked
            : !IsOpen(level) ? Refusal.RoomClosedNow
            : held < level.MinCoins ? Refusal.TooFewCoins
            : !level.Admits(held) ? Refusal.TooManyCoins
            : TryLeave(link.Uid) ? null
            : RoomWhereSeated(link.Uid) is FriendRoom ? Refusal.InAnotherRoom
            : Refusal.AlreadySeated;
        if (refusal is { } reason)
        {
            Refuse(link, reason);
            return;
        }
        // Where the house pays, people who know each other would win without end, so each plays against robots.
        var gathering = level.SureWin
            ? null
            : rooms.Values.OfType<CoinTable>().FirstOrDefault(table => table.IsGathering && table.Level == level);
        (gathering ?? Open(new CoinTable(this, FreeNumber(), level))).Join(bank.Persona(link.Uid));
    }

    /// <summary>Whether the room is within its opening hours.</summary>
    bool IsOpen(CoinRoom level)
    {
        var hour = LocalDay.TimeOf(Loop.Now).Hour;
        return hour >= level.Record.Int("openBeginTime") && hour < level.Record.Int("openEndTime", 24);
    }

    void StartLevel(IPlayerLink link, int level)
    {
        if (RoomWhereSeated(link.Uid) is LevelTable old)
            old.GiveUp();
        if (!TryLeave(link.Uid))
            Refuse(link, Refusal.InAnotherRoom);
        else if (LevelMode?.Enter(link.Uid, level) != true)
            Refuse(link, Refusal.NoPowerLeft);
        else
            Open(new LevelTable(this, FreeNumber(), LevelMode, level)).Start(bank.Persona(link.Uid));
    }

    void ExitLevel(IPlayerLink link)
    {
        if (FindSeat(link.Uid) is (LevelTable table, var player))
            table.Exit(player);
        else
            Answer(link, new() { ResStageLevelExit = new() });
    }

    internal void Create(IPlayerLink link, Req_Stage_HomeCreate request)
    {
        if (!FriendRoom.CanCreate(request.Category))
            Refuse(link, Refusal.GameTypeUnknown);
        else if (RoomForm.Accept(request) is not { } accepted)
            Refuse(link, Refusal.OptionNotOffered);
        // A double click: answer with the room that the first request created.
        else if (RoomWhereSeated(link.Uid) is FriendRoom room && room.WasJustOpenedBy(link.Uid, accepted))
            Answer(link, new() { ResStageHomeCreate = new() { HomeInfo = room.Info() } });
        else if (!TryLeave(link.Uid))
            Refuse(link, Refusal.InAnotherRoom);
        else
            CreateFor(link, accepted);
    }

    void CreateFor(IPlayerLink link, Req_Stage_HomeCreate request)
    {
        var room = Open(new FriendRoom(this, FreeNumber(), request));
        room.Found(bank.Persona(link.Uid));
        Answer(link, new() { ResStageHomeCreate = new() { HomeInfo = room.Info() } });
    }

    /// <summary>Frees the player for another room; false when he must stay where he sits.</summary>
    bool TryLeave(long uid) => FindSeat(uid) is not var (room, player) || room.LeaveForAnother(player);

    /// <summary>Whether the player is in a match that he cannot leave for another room.</summary>
    bool IsPlaying(long uid) =>
        FindSeat(uid) switch
        {
            null => false,
            (CoinTable table, var player) => table.IsPlaying(player),
            var (room, _) => room.State != RoomState.Waiting,
        };

    /// <summary>Who has tried a number. A guest's program can open one account after the other, so his address counts.</summary>
    static (long Uid, string Address) Trier(IPlayerLink link) => link.Entrance == Entrance.Guests ? (0, link.Address) : (link.Uid, "");

    internal void Join(IPlayerLink link, Req_Stage_HomeJoin request)
    {
        var found = Find(request.HomeId);
        // Their numbers are always the same, so any stranger would have a table here. Each has them in his own game.
        if (found is null && link.Entrance != Entrance.Guests && HostedRooms.TryGetValue(request.HomeId, out var category))
            found = Open(FriendRoom.Hosted(this, request.HomeId, category));

        if (found is FriendRoom own && own.Find(link.Uid) is not null)
            Answer(link, new() { ResStageHomeJoin = new() { HomeInfo = own.Info() } });
        else if (IsPlaying(link.Uid))
            Refuse(link, Refusal.InAnotherRoom);
        else if (!wrongNumbers.Allows(Trier(link), Loop.Uptime))
            Refuse(link, Refusal.TryLater);
        else if (found is not FriendRoom room)
        {
            // The owner may know the room of a friend: his game looks for it in the network next.
            if (link.Entrance != Entrance.Private)
                wrongNumbers.Note(Trier(link), Loop.Uptime);
            Refuse(link, Refusal.NoSuchRoom);
        }
        else if (request.AppCategory.Count > 0 && !request.AppCategory.Contains(room.Category))
            Refuse(link, Refusal.GameTypeUnknown);
        else if (room.AsksForLocation && !request.PositionOn)
            Refuse(link, Refusal.LocationNeeded);
        else if (room.HasSentAway(link))
            Refuse(link, Refusal.SentAway);
        else if (!room.HasChairFor(link.Uid))
            Refuse(link, room.State == RoomState.Waiting ? Refusal.RoomFull : Refusal.RoundRunning);
        else if (!TryLeave(link.Uid))
            Refuse(link, Refusal.InAnotherRoom);
        else
            room.Join(bank.Persona(link.Uid));
    }

    void Reload(IPlayerLink link)
    {
        Unmute(link.Uid);
        insteadOfSnapshot.Remove(link.Uid, out var lastMessage);
        if (FindSeat(link.Uid) is not var (room, player))
        {
            if (lastMessage != null)
                Send(link.Uid, lastMessage);
            else
                Refuse(link, Refusal.ReloadOfNoRoom);
            return;
        }
        room.Return(player);
        Answer(link, new() { ResHomeReload = room.Snapshot(player) });
        SnapshotSent?.Invoke(link.Uid);
        room.Round?.Shields.Remind(player);
        if (room is CoinTable { IsGathering: true } table)
            table.TellSearch(link.Uid);
        room.Round?.RemindOfAutoPlay(player);
    }

    void Exit(IPlayerLink link)
    {
        if (FindSeat(link.Uid) is var (room, player))
        {
            if (room.Exit(player) is { } refusal)
                Refuse(link, refusal);
        }
        else
            Answer(link, new() { ResStageHomeExit = new() });
    }

    void Quit(IPlayerLink link, bool changeTable)
    {
        var answer = new Res_Stage_HomeQuit { ChangeDesk = changeTable };
        if (FindSeat(link.Uid) is (CoinTable table, var player))
        {
            answer.HomeId = table.Id;
            answer.PlayerInfo = player.Info(table.Id);
            table.Quit(player);
        }
        else if (FindSeat(link.Uid) is (FriendRoom room, var friend))
            room.LeaveForAnother(friend);
        Answer(link, new() { ResStageHomeQuit = answer });
    }

    void ChangeTable(IPlayerLink link)
    {
        if (FindSeat(link.Uid) is (CoinTable table, var player) && !table.LeaveForAnother(player))
            Refuse(link, Refusal.RoundRunning);
        else
            Answer(link, new() { ResStageChangeDesk = new() });
    }

    void ConfirmRound(IPlayerLink link, PbMessage message)
    {
        var request = message.ReqDeskRoundCloseSettle ?? new();
        if (FindSeat(link.Uid) is var (room, player) && request.HomeId != 0)
        {
            // A player who continues in a room of another level leaves this table.
            if (
                room is CoinTable table
                && request.ServerId != 0
                && request.ServerId != table.Level.ServerId
                && table.LeaveForAnother(player)
            )
                Match(link, request.ServerId);
            else if (room.Confirm(player) is { } refusal)
                Refuse(link, refusal);
        }
        // Room 0 means that the player left the table to find another. Any other room has closed, and the client then changes tables.
        else if (request.HomeId == 0)
            Match(link, request.ServerId);
        else
            Refuse(link, Refusal.TableGone);
    }
}
