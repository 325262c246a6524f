using System.Text.Json.Nodes;
using Google.Protobuf;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>Past matches: lists of the last days and months, their rounds and their replays.</summary>
sealed partial class MatchRecords(
    AccountStore accounts,
    RoundHistory history,
    Tokens tokens,
    GameServer gameServer,
    Tables tables,
    LastMessages lastMessages
) : IFeature
{
    const int MostInPage = 50,
        MostPlayers = 4,
        MostDays = 10_000;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        routes.On("stage.player.friend_room_record_new", SendOwnMatches, forGuests: true);
        routes.On("stage.player.friend_room_record_ex", SendMatchesOfOther);
        routes.On("stage.player.friend_room_record_splite", SendRounds, forGuests: true);
        routes.On("stage.player.replay", SendReplay, forGuests: true);
        routes.On("stage.player.Coin_record", SendCoinRound);

        paths.On("vmr/friend/left-match", request => Paths.Ok(LeftMatch(request.Uid, (int)request.Number("room"))), forGuests: true);
        paths.On("vmr/user/gold-battle-record", CoinRounds, forGuests: true);
        paths.OnFiles("records", "application/octet-stream", Download, forGuests: true);
        paths.On("record/search", Search, forGuests: true);
        paths.On("record/detail", request => File(request, "detail"), forGuests: true);
        paths.On("record/replay", request => File(request, "replay"), forGuests: true);
        paths.On("vmr/record-infinite/get-replay-status", request => Paths.Ok(UnlockedReplays(request.Uid)), forGuests: true);
    }

    /// <summary>Whether a friend match still waits for a player who is away, and his points in it; null when no round has counted.</summary>
    JsonObject LeftMatch(long uid, int room)
    {
        var last = history.LastRoundOf(uid, (int)RoomKind.Friend);
        var waits = tables.RoomWhereSeated(uid)?.Id == room;
        if (!waits)
            lastMessages.Forget(uid); // he reads it at home now
        return new()
        {
            ["waits"] = waits,
            ["points"] = last?.HomeId == room ? history.Battle(last.BattleId).Sum(round => round.Changes.GetValueOrDefault(uid)) : null,
        };
    }

    /// <summary>All replays are unlocked, each from the end of its match.</summary>
    JsonObject UnlockedReplays(long uid) =>
        new(
            Matches(uid, 0, accounts.Now)
                .Select(match => KeyValuePair.Create($"{match.Ended / 1000}:{match.HomeId}", (JsonNode?)(match.Ended / 1000)))
        );

    /// <summary>A player may hide his records from all others, and guests see only their own.</summary>
    bool MaySee(long reader, Entrance entrance, long owner) =>
        reader == owner || entrance != Entrance.Guests && accounts.Find(owner)?.HidesRecords == false;

    /// <summary>A match's rounds, for those who played it; for anyone else but a guest while none of its players hides their records.</summary>
    IReadOnlyList<KeptRound> VisibleRounds(long asker, Entrance entrance, long battle)
    {
        var rounds = history.Battle(battle);
        var players = rounds.SelectMany(round => round.Changes.Keys).ToHashSet();
        return players.Contains(asker) || entrance != Entrance.Guests && players.All(uid => accounts.Find(uid)?.HidesRecords != true)
            ? rounds
            : [];
    }

    // Friend matches of the last days, over the socket.

    void SendOwnMatches(IPlayerLink player, PbMessage request) =>
        player.Send(Page(player.Uid, request.ReqStageFriendRoomRecord ?? new(), player.Entrance));

    void SendMatchesOfOther(IPlayerLink player, PbMessage request)
    {
        var asked = request.ReqStageFriendRoomRecord ?? new();
        player.Send(
            MaySee(player.Uid, player.Entrance, asked.TargetUid)
                ? Page(asked.TargetUid, asked, player.Entrance)
                : new PbMessage { ResStageFriendRoomRecord = new() }
        );
    }

    PbMessage Page(long uid, Req_Stage_FriendRoomRecord asked, Entrance entrance)
    {
        var (from, until) = Period(Math.Clamp(asked.Days, -MostDays, MostDays), entrance);
        var matches = Matches(uid, from, until);
        var answer = new Res_Stage_FriendRoomRecord
        {
            TotalCount = matches.Count,
            TotalPoint = (int)matches.Sum(match => match.Points.GetValueOrDefault(uid)),
            Count = matches.Count,
        };
        answer.FriendRoomRecord.AddRange(
            matches.Skip(Math.Max(0, asked.Offset)).Take(Math.Clamp(asked.Count, 1, MostInPage)).Select(Describe)
        );
        if (matches.Count > 0)
        {
            answer.UserSumInfos = new BattleUserSumInfo { FirstAt = matches[0].Ended / 1000, LastAt = matches[^1].Started / 1000 };
            answer.UserSumInfos.Categories.AddRange(
                matches
                    .GroupBy(match => match.Category)
                    .Select(type => new BattleUserSumCategoriesInfo { Category = type.Key, Num = type.Count() })
            );
            answer.UserSumInfos.Points.AddRange(
                matches
                    .SelectMany(match => match.Points)
                    .GroupBy(point => point.Key)
                    .Select(player => new BattleUserSumPointInfo
                    {
                        Uid = player.Key,
                        TotalPoint = player.Sum(point => point.Value),
                        TotalCount = player.Count(),
                    })
            );
        }
        return new PbMessage { ResStageFriendRoomRecord = answer };
    }

    /// <summary>The time range of a day filter: 1 is today, 2 yesterday, 3 the day before; -N is the last N days.</summary>
    (long From, long Until) Period(int days, Entrance entrance) =>
        days < 0
            ? (StartOfDay(-days - 1, entrance), accounts.Now)
            : (StartOfDay(Math.Max(1, days) - 1, entrance), StartOfDay(Math.Max(1, days) - 2, entrance) - 1);

    /// <summary>
    /// When a day of the records began. Their rows show the player's own time, so a player's own game goes by the clock of his computer. A
    /// public server may stand anywhere, and goes by China's.
    /// </summary>
    long StartOfDay(int daysAgo, Entrance entrance) =>
        entrance == Entrance.Public
            ? LocalDay.StartOf(LocalDay.Of(accounts.Now) - daysAgo) * 1000
            : new DateTimeOffset(
                DateTimeOffset.FromUnixTimeMilliseconds(accounts.Now).LocalDateTime.Date.AddDays(-daysAgo)
            ).ToUnixTimeMilliseconds();

    Bean_Stage_FriendRoomRecord Describe(Match match)
    {
        var record = new Bean_Stage_FriendRoomRecord
        {
            GameType = match.Category,
            BattleId = (int)match.BattleId,
            Round = match.Rounds,
            HomeId = match.HomeId,
            OwnerUid = match.OwnerUid,
            ReviewSwitch = true,
            DataHomeConfig = match.HomeConfig,
            DataFanConfig = match.FanConfig,
            TotalRound = match.Agreed,
        };
        record.UserPointList.Add(Points(match.Ended, match.Started, 0, match.Points));
        return record;
    }

    void SendRounds(IPlayerLink player, PbMessage request)
    {
        var asked = request.ReqStageFriendRoomRecordSplit ?? new();
        var split = new Bean_Stage_FriendRoomRecord_Split();
        split.UserPointList.AddRange(
            VisibleRounds(player.Uid, player.Entrance, asked.BattleId)
                .Select(round => Points(round.Ended, round.Started, round.RoundNumber, round.Changes))
        );
        player.Send(
            new PbMessage
            {
                ResStageFriendRoomRecordSplit = new() { FriendRoomRecordSplit = split, ReqType = asked.ReqType },
            }
        );
    }

    void SendReplay(IPlayerLink player, PbMessage request)
    {
        var asked = request.ReqStageFriendRoomReplay ?? new();
        var isVisible = VisibleRounds(player.Uid, player.Entrance, asked.BattleId).Count > 0;
        player.Send(
            new PbMessage
            {
                ResStageFriendRoomReplay = new()
                {
                    BattleId = asked.BattleId,
                    PlayCode = (int)asked.PlayCode,
                    ReplayData = Bytes(isVisible ? history.Replay(asked.BattleId, (int)asked.PlayCode) : null),
                },
            }
        );
    }

    Bean_Stage_UserBattlePointWithTime Points(long ended, long started, int playCode, IReadOnlyDictionary<long, long> points)
    {
        var row = new Bean_Stage_UserBattlePointWithTime
        {
            Time = ended / 1000,
            StartTime = started / 1000,
            PlayCode = playCode,
        };
        foreach (var (uid, point) in points)
        {
            var persona = accounts.Persona(uid);
            row.UserPoints.Add(
                new Bean_Stage_UserBattlePoint
                {
                    Uid = uid,
                    Nickname = persona.Nickname,
                    AvatarUrl = persona.Avatar,
                    Sex = persona.Sex,
                    Point = (int)point,
                }
            );
        }
        return row;
    }

    // Friend matches of the last month, over HTTP.

    JsonNode Search(WebRequest request)
    {
        var uid = request.Number("targetUid") is > 0 and var target ? target : request.Uid;
        var until = request.Number("timeEnd") * 1000;
        // The client lists these matches behind today's, and takes China's midnight for the beginning of the day.
        if (until == StartOfDay(0, Entrance.Public))
            until = StartOfDay(0, request.Entrance) - 1;
        var found = MaySee(request.Uid, request.Entrance, uid) ? Matches(uid, request.Number("timeStart") * 1000, until) : [];
        return new JsonObject { ["records"] = new JsonArray([.. found.Select(Row)]) };
    }

    static JsonObject Row(Match match)
    {
        var row = new JsonObject
        {
            ["Category"] = match.Category,
            ["HomeId"] = match.HomeId,
            ["RndFinal"] = match.Rounds,
            ["RndLimit"] = match.Agreed,
            ["StartTime"] = match.Started / 1000,
            ["EndTime"] = match.Ended / 1000,
            ["Owner"] = match.OwnerUid,
        };
        foreach (var (i, (uid, points)) in match.Points.Take(MostPlayers).Index())
            (row[$"Uid{i + 1}"], row[$"Score{i + 1}"]) = (uid, points);
        return row;
    }

    /// <summary>The friend matches that ended in this time, newest first.</summary>
    List<Match> Matches(long uid, long from, long until) =>
        history
            .FriendMatchesOf(uid, from, until)
            .GroupBy(round => round.BattleId)
            .Select(match =>
            {
                var (first, last) = (match.MinBy(round => round.RoundNumber)!, match.MaxBy(round => round.RoundNumber)!);
                return new Match(
                    match.Key,
                    last.Category,
                    last.HomeId,
                    last.OwnerUid,
                    first.Started,
                    last.Ended,
                    match.Count(),
                    (int?)JsonNode.Parse(last.HomeConfig)?["roundNum"] ?? match.Count(),
                    last.HomeConfig,
                    last.FanConfig,
                    match
                        .SelectMany(round => round.Changes)
                        .GroupBy(change => change.Key)
                        .ToDictionary(player => player.Key, player => player.Sum(change => change.Value))
                );
            })
            .ToList();

    static ByteString Bytes(byte[]? data) => data is null ? ByteString.Empty : ByteString.CopyFrom(data);

    sealed record Match(
        long BattleId,
        int Category,
        int HomeId,
        long OwnerUid,
        long Started,
        long Ended,
        int Rounds,
        int Agreed,
        string HomeConfig,
        string FanConfig,
        IReadOnlyDictionary<long, long> Points
    );
}
