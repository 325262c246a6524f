/*
 * Answers what a client asks before it is in the game: the version check, the list of game servers
 * and the sign-in. Register ties each path to its handler. Login and LoginAgain reduce a request
 * to one account, by an identity or by the uid in a token, and both end in Welcome, which refuses
 * barred or given-up accounts and issues new tokens. KestrelHost asks the address limits before it
 * passes on a sign-in. The state kept here is the uid of whoever last signed in by the private
 * entrance, whose nickname Welcome shows to others.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Lobby;
using Lumora.TableServer.Play;

namespace Lumora.TableServer.Web;

/// <summary>The HTTP requests of start-up and login: version check, server list and sign-in.</summary>
sealed class LoginPaths(
    AccountStore accounts,
    Tokens tokens,
    IdentityRenewal renewal,
    Configurations configurations,
    Endpoints endpoints,
    ServerLoop loop,
    Tables tables,
    Hooks hooks,
    GameServer server,
    AccountDeletion deletion,
    Updates updates,
    Profile profile,
    ServerOptions options
) : IFeature
{
    /// <summary>The paths that sign a player in.</summary>
    public const string First = "login/game-login",
        Again = "login/game-session-login";

    /// <summary>The newest version of the client.</summary>
    public const string Version = "3.3.5";

    // The client's numbers for the ways to sign in, sent as "_t".
    const int TypedName = 1,
        Guest = 2,
        RefreshToken = 3,
        Messenger = 4,
        Apple = 20,
        WebToken = 21,
        Channel = 22;

    // The client's numbers for a game server.
    const int ServerOpen = 1,
        NormalServer = 2;
    /// <summary>
    /// The first stands in the code field of Barred's answer, the second goes to Paths.Refuse when
    /// an address may open no more accounts.
    /// </summary>
    const int AccountBarred = 221,
        TooManyAccounts = 429;

    /// <summary>The text of the version page in the notice window.</summary>
    const string News =
        "当前版本 "
        + Version
        + "\n\n1. 每日签到、新手福利和在线奖励开放领取。\n2. 金币场加入对局任务，连续打牌有奖励。\n3. 可以在活动页给游戏打分、提意见。";

    /// <summary>Who has last signed in at the server's own computer.</summary>
    long host;

    /// <summary>
    /// First and Again are also what KestrelHost.Answer compares the path with before it applies
    /// the sign-in limit, so a sign-in path registered under another name would escape that limit.
    /// </summary>
    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.OnAnybody(
            "vmr/config/app-update-config",
            _ =>
                Paths.Ok(
                    new JsonObject
                    {
                        ["updateType"] = 0,
                        ["version"] = Version,
                        ["updateContent"] = News,
                        ["updateAward"] = $"{Cashier.Coins}:{UpdateReward.Coins}",
                    }
                ),
            forGuests: true
        );
        paths.OnAnybody(
            "vmr/config/launch-config",
            _ =>
                Paths.Ok(
                    new JsonObject
                    {
                        ["config"] = new JsonObject { ["gray"] = 0, ["goConfig"] = 0 },
                    }
                ),
            forGuests: true
        );
        paths.OnAnybody("server/ios-info", request => Paths.Ok(Servers(request)), forGuests: true);
        paths.OnAnybody(First, Login, forGuests: true);
        paths.OnAnybody(Again, LoginAgain, forGuests: true);
        // Merely acknowledged. It is registered with On, not OnAnybody, and without forGuests.
        paths.On("login/sync-wechat-info", _ => Paths.Ok());
    }

    /// <summary>
    /// Built anew for each request, so player counts and the notice are current. The addresses are
    /// those of the owner's private ports, which KestrelHost sets on the endpoints at its start;
    /// for guests of an open entrance it passes the finished answer through AskedAddress, with
    /// pairs of the owner's addresses and those by which the guest has come.
    /// </summary>
    JsonObject Servers(WebRequest request)
    {
        var list = new JsonArray();
        // The level server is not part of this list; its address goes out on its own as
        // LevelGameServer.
        foreach (var endpoint in endpoints.Normal)
        {
            list.Add(
                new JsonObject
                {
                    ["serverId"] = endpoint.ServerId,
                    ["addr"] = endpoint.Address,
                    ["weight"] = 1.0,
                    ["playerLimit"] = Endpoints.PlayerLimit,
                    ["currentPlayerNum"] = endpoint.Players,
                    ["homeIdRange"] = new JsonArray(endpoint.LowestRoom, endpoint.HighestRoom),
                    ["friendRoomOpen"] = true,
                    ["goldRoomOpen"] = true,
                    ["friendRoomServerNo"] = endpoint.ServerId,
                    ["serverStatus"] = ServerOpen,
                    ["serverType"] = NormalServer,
                }
            );
        }
        var answer = new JsonObject
        {
            ["gameWebServer"] = new JsonArray(server.BaseAddress.ToString()),
            ["gateServers"] = new JsonArray(),
            ["gameServers"] = list,
            ["LevelGameServer"] = endpoints.Level.Address,
            // The usual grade, which spares players a real-name window.
            ["lvgrade"] = 2,
            ["VersionInfo"] = new JsonObject
            {
                ["version"] = Version,
                ["updateTitle"] = "",
                ["updateContent"] = "",
                ["updateAward"] = "",
                ["popPolicy"] = "",
                ["canUpdate"] = false,
                ["canAward"] = false,
                ["updatePoly"] = 0,
            },
        };
        // A friend's game changes nothing in that of a guest.
        if (request.Entrance != Entrance.Guests && updates.PatchOffer() is { } patch)
            answer["fvinfo"] = patch;
        // One notice fills one field, with a different shape for each: maintenance has only a
        // text, a board also an open flag. Without a notice both fields are absent.
        if (endpoints.Notice is { } notice)
            answer[notice.Maintenance ? "maintenance" : "board"] = notice.Maintenance
                ? new JsonObject { ["text"] = notice.Text }
                : new JsonObject { ["open"] = true, ["content"] = notice.Text };
        return answer;
    }

    /// <summary>
    /// Tokens lead to an existing account through Return. Other kinds become an identity string,
    /// and Enter opens an account for one that has none yet.
    /// </summary>
    JsonNode Login(WebRequest request)
    {
        var (kind, code) = (request.Number("_t"), request["code"]);
        // A token from an earlier login signs in to the account that it was issued for.
        if (kind is RefreshToken or WebToken)
            return Return(request, tokens.Read(kind == RefreshToken ? TokenKind.Refresh : TokenKind.Web, code));
        // The prefix keeps equal codes of different kinds apart. A guest code abcd1234 gives
        // guest:abcd1234, while one of seven characters gives an empty identity. Without Debug a
        // typed name falls through to IdentityOf, which has no case for it and returns an empty
        // string too.
        var identity = kind switch
        {
            TypedName when options.Debug => code.Length == 0 ? "" : "typed:" + code,
            Apple => Secret("apple:", request["identifier"]),
            _ => IdentityOf(kind, code),
        };
        // Has to come before the lookup by number: it is what stops a typed name there when Debug
        // is off.
        if (identity.Length == 0)
            return Paths.Refuse(Paths.NotSignedIn);
        // The developer's panel may also name an account by its number.
        if (kind == TypedName && accounts.Find(request.Number("code")) is { IsRobot: false } named)
            return Return(request, named.Uid);
        // Renewal gets the whole code, whereas the identity holds only the first part of its
        // split.
        if (kind == Channel)
            renewal.Renew(code);
        // Goes first, so that the owner is looked up again below, and Enter runs, after a due
        // deletion has taken effect.
        deletion.DeleteIfDue(accounts.OwnerOf(identity));
        // Only an identity without an owner counts against the limit. The private entrance has no
        // Limits; the comparison of null with false is then false, and the owner is never held up
        // here.
        if (accounts.OwnerOf(identity) == 0 && request.Limits?.MayOpenAccount(request.Address) == false)
            return Paths.Refuse(TooManyAccounts, "新账号太多，请稍后再试");
        return Welcome(request, accounts.Enter(identity, out var isNew), isNew);
    }

    /// <summary>The identity behind a login whose code is its credential; empty for other kinds.</summary>
    internal static string IdentityOf(long kind, string code) =>
        kind switch
        {
            Guest => Secret("guest:", code),
            Messenger => Secret("messenger:", code),
            Channel => Secret(PlayerIdentity.Channel, PlayerIdentity.Split(code)[0]),
            _ => "",
        };

    /// <summary>Anyone who guesses an identity can sign in with it, so short ones are rejected.</summary>
    static string Secret(string kind, string code) => code.Length is >= 8 and <= 4096 ? kind + code : "";

    /// <summary>
    /// Takes the gameSession string that Welcome has issued: uid, token, end and a last part, split
    /// by bars. Any other number of parts is refused. The end is ignored here, as only the token is
    /// read.
    /// </summary>
    JsonNode LoginAgain(WebRequest request)
    {
        if (request["code"].Split('|') is not [var uid, var token, _, _])
            return Paths.Refuse(Paths.NotSignedIn);
        var player = tokens.Read(TokenKind.Game, token);
        // The uid in front must match the token's as text: with a token for 17, "17" passes and
        // "017" does not.
        return uid == player.ToString(CultureInfo.InvariantCulture) ? Return(request, player) : Paths.Refuse(Paths.NotSignedIn);
    }

    /// <param name="uid">The player whom a token names; 0 for a wrong one.</param>
    JsonObject Return(WebRequest request, long uid)
    {
        // Before Find, so that an account whose deletion is due is not welcomed once more.
        deletion.DeleteIfDue(uid);
        return accounts.Find(uid) is null ? Paths.Refuse(Paths.NotSignedIn) : Welcome(request, accounts.Return(uid), false);
    }

    JsonObject Welcome(WebRequest request, Account account, bool isNew)
    {
        // Comes before anything is changed or issued, so a barred player gets no tokens and does
        // not become the host. A missing note counts as 0, and a ban that ends at this very moment
        // no longer holds.
        if (account.Note("bannedUntil", 0L) is var until && until > loop.Now)
            return Barred(until);
        // Tokens from before a merge or a deletion still name the account that was given up.
        if (account.IsDeleted || account.Note(Carnival.AccountMerge.MergedNote, 0L) != 0)
            return Paths.Refuse(Paths.NotSignedIn);
        var uid = account.Uid;
        profile.Introduce(uid, request["nickname"], request["portrait"], request.Number("gender"));
        // Read again, so that the answer shows the profile as Introduce has left it.
        account = accounts.Find(uid)!;
        // The latest private sign-in wins. Until there is one, others get an empty host name.
        if (request.Entrance == Entrance.Private)
            host = uid;
        // The end goes out twice: in full within gameSession, and cut to the int range as
        // expiredTime, where 3000000000 becomes 2147483647.
        var game = tokens.Issue(TokenKind.Game, uid, days: 30, out var expires);
        var room = tables.RoomOf(uid);
        // Of homeId and ioshomeid at most one is set, depending on IsLevel: level room 812 gives 0
        // and 812. The count in regDays includes the first day, so an account created today has 1.
        // The configuration nodes are cloned because a JsonNode can have only one parent, and
        // adding them directly would throw.
        var data = new JsonObject
        {
            ["session"] = tokens.Issue(TokenKind.Web, uid, days: 7),
            ["socketSecret"] = tokens.Issue(TokenKind.Socket, uid, days: 7),
            ["refresh"] = tokens.Issue(TokenKind.Refresh, uid, days: 30),
            // Who, his token and its end, in the four parts that the client expects.
            ["gameSession"] = $"{uid}|{game}|{expires}|1",
            ["expiredTime"] = (int)Math.Min(int.MaxValue, expires),
            // Guests read whose game they have come to.
            ["host"] = request.Entrance == Entrance.Private ? "" : accounts.Find(host)?.Nickname ?? "",
            ["createTime"] = account.Created / 1000,
            ["isNew"] = isNew,
            ["homeId"] = room.IsLevel ? 0 : room.Number,
            ["ioshomeid"] = room.IsLevel ? room.Number : 0,
            ["lastGame"] = account.LastGame,
            ["lastSubGame"] = 0,
            ["ds"] = account.Note(AccountDeletion.RequestedNote, ""),
            ["followsDeletion"] = account.Note(AccountStore.FollowsDeletionNote, false),
            ["tr"] = account.Recharged,
            ["bean"] = account.Bean,
            ["activeDayCount"] = account.ActiveDays,
            ["regDays"] = (int)(LocalDay.Of(loop.Now) - LocalDay.Of(account.Created)) + 1,
            ["userInfo"] = Answers.UserInfo(account, configurations),
            ["profileInfo"] = Answers.ProfileInfo(account),
            ["chargeInfo"] = Answers.ChargeInfo(account),
            ["userBag"] = Answers.UserBag(account),
            ["voucherInfo"] = new JsonObject { ["balance"] = 0 },
            ["scoreInfo"] = Answers.LastPlayed(account),
            ["sortConfig"] = configurations.Login["sortConfig"]!.DeepClone(),
            ["sw"] = configurations.Login["sw"]!.DeepClone(),
            ["fc"] = configurations.Login["fc"]!.DeepClone(),
        };
        // Last, since the hooks get the complete data and what they return is what is sent.
        return Paths.Ok(hooks.CompleteLoginAnswer(account, data));
    }

    /// <summary>
    /// Expects an end later than now, as Welcome has checked, so days is at least 1. Parts of a day
    /// are rounded up: half a day left gives 1, one and a half give 2. Both days and startTime
    /// count from the moment of this answer.
    /// </summary>
    JsonObject Barred(long until) =>
        new()
        {
            ["code"] = AccountBarred,
            ["data"] = new JsonObject
            {
                ["blackUserInfo"] = new JsonObject
                {
                    ["status"] = 1,
                    ["days"] = (int)Math.Ceiling((until - loop.Now) / (double)LocalDay.Milliseconds),
                    ["startTime"] = loop.Now / 1000,
                },
            },
        };
}
