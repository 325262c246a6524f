/*
 * Plays the part of a client: it sends requests to the routes, records what the tables send and
 * can play whole rounds unaided. Messages come in through Send, which stores them in Heard, lets
 * Learn update the hand, melds and rules and, if Plays is on, schedules React on the manual clock.
 * React answers through Ask, which calls the routes directly, so the reply is there when Ask
 * returns. Learn also runs with Plays off, so a test that answers by hand can rely on Hand. LetGo
 * needs the rules that Learn takes from PushStageHomeGo.
 */
using Lumora.TableServer.Robots;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>
/// A protocol-level test player. It answers every prompt at once: wins when it can, claims now and then, and discards the rightmost
/// tile.
/// </summary>
sealed class Guest(House house, long uid) : IPlayerLink
{
    public long Uid => uid;
    public bool Online { get; set; } = true;
    public Entrance Entrance { get; set; } = Entrance.Public;
    public List<PbMessage> Heard { get; } = [];

    /// <summary>Turn off to answer prompts manually.</summary>
    public bool Plays { get; set; } = true;

    /// <summary>
    /// Keyed by Sid, because equal tiles share a Cid. Add throws on a Sid that is already there, so
    /// a tile drawn twice shows up at once.
    /// </summary>
    public SortedDictionary<int, Bean_Card_HandCardInfo> Hand { get; } = [];
    /// <summary>
    /// Stays 0 until the first PushStageHomeGo and keeps its number after the match.
    /// </summary>
    public int Home { get; private set; }
    readonly Dictionary<int, Meld> melds = [];
    int missingSuit;
    GameRules? rules;
    /// <summary>
    /// Seeded with the uid, so delays and choices repeat from run to run.
    /// </summary>
    Random Taste { get; } = new((int)uid);

    public event Action<PbMessage>? Told;
    public event Action? Asked;

    /// <summary>The table as a reconnecting player would get it.</summary>
    public Res_Home_Reload Snapshot()
    {
        PbMessage? answer = null;
        // The reply arrives within Ask, so the interceptor is needed only for that call. What it
        // takes does not reach Heard, so Heard[^1] stays as it was. Without a reload in the reply
        // the last line throws.
        intercept = message => answer = message.ResHomeReload is null ? answer : message;
        Ask("stage.home.reload");
        intercept = null;
        return answer!.ResHomeReload;
    }

    Action<PbMessage>? intercept;

    public void Ask(string route, Action<PbMessage>? fill = null)
    {
        var request = new PbMessage
        {
            ReqCmd = route,
            ReqUid = uid,
            ReqHomeId = Home,
        };
        // Runs after the defaults, so a test can replace them.
        fill?.Invoke(request);
        if (route.StartsWith("home.desk.", StringComparison.Ordinal))
            Asked?.Invoke();
        // Checks only that the route is handled. A refused request passes here and shows as a
        // ResCode in Heard.
        Assert.True(house.Routes.Handle(this, request), route);
    }

    /// <summary>Enters a coin room with a suitable balance.</summary>
    public void Match(int category)
    {
        var room = House.Room(category);
        // Brings the balance to exactly four times the minimum, up or down. With 20,000 coins and
        // a minimum of 1,000 the change is 4,000 - 20,000 = -16,000.
        house.Settle(
            room.Currency,
            new Dictionary<long, long> { [uid] = 4 * room.MinCoins - house.Balance(uid, room.Currency) },
            "pocket money"
        );
        Ask("stage.home.match", request => request.ReqHomeMatch = new() { ServerId = room.ServerId });
    }

    public T Last<T>(Func<PbMessage, T?> part)
        where T : class =>
        Heard.AsEnumerable().Reverse().Select(part).FirstOrDefault(found => found is not null)
        ?? throw new InvalidOperationException($"no {typeof(T).Name} was sent");

    /// <summary>
    /// The part has to be a reference. A number such as ResCode would be boxed, never be null and
    /// so count every message.
    /// </summary>
    public int Count(Func<PbMessage, object?> part) => Heard.Count(message => part(message) is not null);

    public void Send(PbMessage message)
    {
        if (intercept is { } taken)
        {
            taken(message);
            return;
        }
        Heard.Add(message);
        Learn(message);
        Told?.Invoke(message);
        // Plays is read when the message arrives, so turning it off does not cancel reactions that
        // are already scheduled.
        if (Plays)
            house.Loop.After(Taste.Next(200, 1500), () => React(message));
    }

    void Learn(PbMessage message)
    {
        // The rules come from the room where he sits, so he must have his seat when this message
        // arrives.
        if (message.PushStageHomeGo is { HomeInfo.HomeId: var home })
            (Home, rules) = (home, house.Tables.RoomWhereSeated(uid)!.Rules);
        if (message.ResHomeHomePlay is { } deal)
            Take(deal.HandCardInfo[uid]);
        if (message.PushDeskChangeCardResult is { } exchange)
            Take(exchange.Hancard);
        if (message.PushDeskShortCardResult is { } suits)
            missingSuit = suits.Result[uid];
        if (message.PushDeskNewPickupCardInfo is { } draw)
            Hand.Add(draw.BeanCardHandCardInfo.Sid, draw.BeanCardHandCardInfo);
        if (message.PushDeskNewPutdownCardInfo is { BeanCardRiverCardInfo: { } tile } && tile.Uid == uid)
            Hand.Remove(tile.Sid);
        if (message.PushDeskFuuroCardInfo is { FuuroCardInfo: { } meld } && meld.Uid == uid)
        {
            // A tile claimed from another player is not in the hand, and Remove ignores it.
            foreach (var own in meld.CardList)
                Hand.Remove(own.Sid);
            // Melds other than chows are keyed by their first tile, so a triplet that grows to
            // four replaces its entry. Chows get negative keys, -1 without earlier melds and -3
            // after two, so equal chows stay apart.
            var kind = (MeldKind)meld.Type;
            // Each kind is melded only once, except in identical chows.
            melds[kind == MeldKind.Chow ? -1 - melds.Count : meld.CardList[0].Cid] = Meld.Of(kind, meld.CardList.Min(tile => tile.Cid));
        }
        if (message.PushDeskHuInfo is { WinType: 2 } win && win.Card.Uid == uid)
            Hand.Remove(win.Card.Sid);
        // The hand needs no clearing here, because Take replaces it with the next deal.
        if (message.PushHomeHomePrePlay is not null)
        {
            melds.Clear();
            missingSuit = 0;
        }
    }

    void Take(Bean_Card_HandCardLineInfo line)
    {
        Hand.Clear();
        foreach (var (sid, tile) in line.HandCardMap)
            Hand.Add(sid, tile);
    }

    void React(PbMessage message)
    {
        // Drops a reaction that a newer prompt has overtaken. A message at index 7 is ignored if
        // index 9 holds a prompt, but still answered if only other messages followed.
        if (Heard[^1] != message && Heard.FindLastIndex(heard => heard == message) < Heard.FindLastIndex(IsPrompt))
            return;
        if (message.PushDeskActionPickupInfo is { } own)
            Ask(
                "home.desk.licence_pickup_action_do",
                request => request.ReqDeskLicencePickupActionDo = new() { LicenceType = Choose(own.ActionMap.Keys) }
            );
        else if (message.PushDeskActionPollingInfo is { } claim)
            Ask(
                "home.desk.licence_putdown_action_do",
                request => request.ReqDeskLicencePutdownActionDo = new() { LicenceType = Choose(claim.ActionMap.Keys) }
            );
        else if (message.PushDeskDoingSelectCardListInfo is { } choice)
        {
            var group = choice.SelectCardList[Taste.Next(choice.SelectCardList.Count)].SidList;
            // From a group of four only the first Sid is sent, from a smaller one all of them.
            Ask(
                "home.desk.licence_select",
                request =>
                    request.ReqDeskLicenceSelect = new() { SidList = { group.Take(group.Count == 4 ? 1 : 4).Select(tile => tile.Sid) } }
            );
        }
        else if (message.PushDeskPutdownReady is { } ready && ready.Uid == uid)
            Ask("home.desk.putdown", request => request.ReqDeskPutdown = new() { Sid = LetGo() });
        else if (message.PushDeskChangeCard is { } three)
            Ask("home.desk.change_card", request => request.ReqDeskChangeCard = new() { Sids = { three.Info.RecommendSids } });
        else if (message.PushDeskShortCard is not null)
            Ask("home.desk.short_card", request => request.ReqDeskShortCard = new() { ShortCardType = Taste.Next(1, 4) });
        else if (message.PushDeskRoundEndInfo is { IsFinal: false })
            Ask("stage.home.round_ok", request => request.ReqDeskRoundCloseSettle = new() { HomeId = Home });
    }

    static bool IsPrompt(PbMessage message) =>
        message.PushDeskActionPickupInfo is not null
        || message.PushDeskActionPollingInfo is not null
        || message.PushDeskPutdownReady is not null
        || message.PushDeskDoingSelectCardListInfo is not null
        || message.PushDeskDoingInfo is not null;

    /// <summary>
    /// 8 declares a win and goes before everything else, then 4. Without them the answer is 0 one
    /// time in three and otherwise the last offer.
    /// </summary>
    int Choose(ICollection<int> offers) =>
        offers.Contains(8) ? 8
        : offers.Contains(4) ? 4
        : Taste.Next(3) == 0 ? 0
        : offers.Last();

    /// <summary>Chooses a discard with the robots' strategy, from what the pushes have revealed.</summary>
    int LetGo()
    {
        var deal = Last(message => message.ResHomeHomePlay);
        int[] wild = [.. deal.WallInfo.GhostList];
        var judge = new RoundJudge(rules!, wild);
        // Starts with the full wall for these rules and takes off the tiles of the own hand.
        var unseen = new int[Tile.Kinds];
        foreach (var piece in Wall.Tiles(judge.Rules))
            unseen[piece.Cid]++;
        foreach (var tile in Hand.Values)
            unseen[tile.Cid]--;
        var holding = new Holding([.. Hand.Values.Select(tile => tile.Cid).Order()], [.. melds.Values], missingSuit);
        var cid = new RobotStrategy(judge).Discard(new SeatView(holding, unseen, 60, 4));
        // Wild tiles are kept while there is anything else. If the strategy's choice is not among
        // the free tiles, the one with the highest Wid goes: from the missing suit if possible,
        // then from the free tiles, then from the whole hand.
        var free = Hand.Values.Where(tile => !wild.Contains(tile.Cid)).ToList();
        return (
            free.Find(tile => tile.Cid == cid)
            ?? (
                free.FindAll(tile => tile.Type == missingSuit) is { Count: > 0 } first ? first
                : free.Count > 0 ? free
                : [.. Hand.Values]
            ).MaxBy(tile => tile.Wid)!
        ).Sid;
    }
}
