/*
 * Sends the requests that take a player into a room, through its life and out again: matching,
 * creating, joining, readiness, disbanding, extension and seats. Most build one body and pass it
 * to Send, with the room's number as the last argument where a room is known. Creating is longer:
 * CreateFriendRoom gathers the chosen options, stores them for next time and passes the request to
 * CreateRoomWithMode, which sends it past Send. Shared state lies outside: GameContext holds the
 * current room, hasEmitReadyGo is cleared before a room is entered, and a flag in the message
 * handler holds back a second reload.
 */
using System.Text.Json;

namespace Lumora.Client.Net;

/// <summary>Requests for matching, creating, joining and leaving rooms.</summary>
public static partial class MahjongSocketCmd
{
    /// <summary>
    /// These routes are visible to the whole assembly, the others stay as literals in their
    /// methods. A changed text changes what is sent here as well as what other users of the
    /// constant see.
    /// </summary>
    internal const string CreateRoute = "stage.home.create",
        JoinRoute = "stage.home.join",
        DisbandRoute = "stage.home.disband",
        ExtendRoute = "home.home.apply_extend_match";

    /// <summary>The stored options of the last room, one text a game type.</summary>
    const string LastRoomKey = "LastCreateConfig";

    /// <summary>
    /// Read anew at each use, so a request goes to the room that is current when it is built.
    /// Methods with a homeId parameter use that number instead.
    /// </summary>
    static int Room => GameContext.homeid;

    // ---- matches ----

    public static void StartMatch(int serverId)
    {
        // The statistics describe the room in curServerConfigInfo, not the serverId that is
        // passed. Without such a room they are skipped and the match is still requested.
        if (PlayerInfoMgr.Instance.curServerConfigInfo is { } room)
            Statistic.GoldStartMatch(room.category.ToString(), room.serverId.ToString());
        // Raised before the request is sent, so it means that a match is being sought, not that
        // the server has agreed.
        App.MessageCenter.Dispatch(SocketMsg.SocketReqGoldMatch);
        Send("stage.home.match", new() { ReqHomeMatch = new() { ServerId = serverId } });
    }

    /// <summary>
    /// The number goes out twice, in the body and as the room argument of Send. Keep both the same.
    /// </summary>
    public static void ChangeDesk(int homeId) =>
        Send("stage.home.change_desk", new() { ReqStageChangeDesk = new() { HomeId = homeId } }, homeId);

    public static void HomeQuit(bool changeDesk)
    {
        Log.Debug("血战退房间 发送退出房间消息 11");
        Send(
            "stage.home.quit",
            new()
            {
                ReqStageHomeQuit = new() { HomeId = Room, ChangeDesk = changeDesk },
            },
            Room
        );
    }

    public static void HomeExit() => Send("stage.home.exit", new() { ReqStageHomeExit = new() { HomeId = Room } }, Room);

    /// <summary>
    /// Has the same body as HomeExit. Only the route tells leaving a match from leaving a room.
    /// </summary>
    public static void HomeMatchExit() => Send("stage.home.exit_match", new() { ReqStageHomeExit = new() { HomeId = Room } }, Room);

    /// <summary>Requests the whole state of a room, unless such a request is still outstanding.</summary>
    public static void GameReload(int homeId)
    {
        var inbound = App.SocketMessageHandler;
        // A second call while the flag is set sends nothing. This method does not clear the flag,
        // so whoever handles the end of a reload has to, or later reloads are dropped here.
        if (inbound.GetIsRequestReload())
        {
            Log.Debug("cmd isReloading");
            return;
        }
        inbound.SetIsRequestReload(true);
        // Without a table the comparison with null is false, so the general list of game types is
        // sent and not the gold one.
        var types =
            Table?.homeInfo?.HomeType == (int)HomeType.GoldGame ? GameUtils.GetAvailableGoldGameType() : GameUtils.GetAvailableGameType();
        Send("stage.home.reload", new() { ReqStageReload = new() { AppCategory = { types } } }, homeId);
    }

    // ---- friend rooms ----

    public static void CreateFriendRoom(int category, int homeType, List<CreateRoomConfig> configs, bool positionOn, bool onlyGroup)
    {
        // Cleared before the request, as in ReqJoinRoom and FriendRoomReplay, so that a mark from
        // the previous room does not carry over into the new one.
        PlayerInfoMgr.Instance.hasEmitReadyGo = false;
        // Each option writes itself into these three. The rules are only sent, the stored object
        // is only kept on the device, and the patterns are both sent and kept.
        var rules = new Bean_Stage_HomeCreate_Basic_Rule();
        var patterns = new Dictionary<int, int>();
        var stored = new JsonObject();
        foreach (var option in configs)
        {
            // Options without a key of their own give null here and are remembered just by game
            // type, through the stored object.
            if (SwitchKey(option.GetSourceKey()) is { } key)
                GameUtils.SetLocalStorage(key, option.GetValue().ToString());
            option.SetConfigValue(rules, patterns, stored);
        }
        // Stored before sending, so the choice is remembered even if the server refuses the room.
        KeepOptions(category, stored, patterns);
        var create = new Req_Stage_HomeCreate
        {
            HomeType = homeType,
            Category = category,
            PositionOn = positionOn,
            BasicRule = rules,
            GroupId = 0,
            OnlyGroup = onlyGroup,
        };
        // Copies the entries into the message. Later changes to the dictionary would not be sent.
        create.FanMap.Add(patterns);
        CreateRoomWithMode(create);
    }

    public static void CreateRoomWithMode(Req_Stage_HomeCreate mode)
    {
        // Route and player are filled in by hand, because the message goes to the connection
        // directly. No room number is set, since the room does not exist yet.
        var message = new PbMessage
        {
            ReqCmd = CreateRoute,
            ReqUid = Uid,
            ReqStageHomeCreate = mode,
        };
        Log.Debug($"createRoom {LogText.Of(message)}");
        // The mask goes up before the message leaves. Nothing here takes it down again, so that is
        // left to whoever handles the answer or a failure.
        GameUtils.ShowRequstMask();
        App.ConnManager.SendPbMsg(message, GameSocketType.Game);
    }

    /// <summary>Three options are remembered across all game types.</summary>
    static string? SwitchKey(string option) =>
        option switch
        {
            RuleType.VoiceSwitch => CreateFriendRoomWindow.StoredVoice,
            RuleType.PositionSwitch => CreateFriendRoomWindow.StoredPosition,
            RuleType.ToolSwitch => "ToolSwitch",
            _ => null,
        };

    /// <summary>
    /// Category 12 is stored under "LastCreateConfig12" and replaces what was there. Patterns {3:
    /// 2} become [{"FanType":3,"Point":2}], and an empty set is written as null, so a reader has to
    /// accept null for both entries. A JSON node can have one parent, so after this call the rules
    /// belong to the record and cannot be added to another.
    /// </summary>
    static void KeepOptions(int category, JsonObject rules, Dictionary<int, int> patterns)
    {
        var record = new JsonObject
        {
            ["homeConfig"] = rules.Count > 0 ? rules : null,
            ["homeFanConfig"] =
                patterns.Count == 0
                    ? null
                    : new JsonArray([.. patterns.Select(pair => new JsonObject { ["FanType"] = pair.Key, ["Point"] = pair.Value })]),
        };
        GameUtils.SetLocalStorage(LastRoomKey + category, record.ToJsonString(JsonSerializerOptions.Default));
    }

    /// <param name="uuid">Not sent: the number alone names the room.</param>
    public static void ReqJoinRoom(int homeId, bool dingweiAuthorised, string uuid)
    {
        // A negative number ends the call before the flag and the mask are touched, so no mask is
        // left waiting for an answer. Zero passes.
        if (homeId < 0)
            return;
        PlayerInfoMgr.Instance.hasEmitReadyGo = false;
        GameUtils.ShowRequstMask();
        // The room is named in the body alone. The player is not in it yet, so no room argument is
        // given to Send.
        Send(
            JoinRoute,
            new()
            {
                ReqStageHomeJoin = new()
                {
                    HomeId = homeId,
                    PositionOn = dingweiAuthorised,
                    AppCategory = { GameUtils.GetAvailableGameType() },
                },
            }
        );
    }

    public static void ReqFriendRoomReady(int homeId) => Send("stage.home.ready", new() { ReqStageHomeReady = new() { HomeId = homeId } });

    /// <summary>
    /// Uses FewerStart to ask for a start with fewer players. It is always true here.
    /// </summary>
    public static void MultyStart(int homeId) =>
        Send(
            "stage.home.play",
            new()
            {
                ReqStageHomePlay = new() { HomeId = homeId, FewerStart = true },
            }
        );

    /// <summary>
    /// The body names the player and not the room, which is taken from the current context. ReqKick
    /// works the same way.
    /// </summary>
    public static void SetOwner(long uid) =>
        Send("stage.home.roomOwnerChange", new() { ReqStageHomeOwnerChange = new() { Uid = uid } }, Room);

    public static void ReqKick(long uid) => Send("stage.home.kick", new() { ReqStageKickPlayer = new() { Uid = uid } }, Room);

    public static void ReqDisassemble(int homeId) => Send(DisbandRoute, new() { ReqHomeDisband = new() { HomeId = homeId } }, homeId);

    /// <summary>
    /// Both answers go to the server. A refusal is sent with Agree false and not left out.
    /// </summary>
    public static void ReqDisassembleVote(int homeId, bool agree) =>
        Send(
            "stage.home.vote_disband",
            new()
            {
                ReqHomeDisbandVote = new() { HomeId = homeId, Agree = agree },
            },
            homeId
        );

    public static void FriendRoomReplay(int homeId, bool positionOn)
    {
        Log.Debug($"再来一局--- homeId = {homeId}, positionOn={positionOn}");
        PlayerInfoMgr.Instance.hasEmitReadyGo = false;
        // An unknown owner is sent as 0, and so is a negative one: without a table the result is
        // 0, -1 gives 0, and 25 stays 25.
        var owner = Math.Max(0, Table?.homeInfo?.OwnerUid ?? 0);
        Send(
            "stage.home.play_again",
            new()
            {
                ReqStageFriendPlayAgain = new()
                {
                    HomeId = homeId,
                    PositionOn = positionOn,
                    OwnerId = owner,
                },
            },
            homeId
        );
    }

    /// <summary>
    /// Takes no room number and sends none. The op is passed on unchecked, so the caller has to
    /// give a value that the server knows.
    /// </summary>
    public static void FriendRoomInviteReply(int op, bool positionOn) =>
        Send(
            "stage.home.invite_process",
            new()
            {
                ReqStageInviteProcess = new()
                {
                    Op = op,
                    PositionOn = positionOn,
                    AppCategory = { GameUtils.GetAvailableGameType() },
                },
            }
        );

    public static void ApplyExtendRound(int homeid, int roundNums) =>
        Send(
            ExtendRoute,
            new()
            {
                ReqHomeApplyExtendMatch = new() { HomeId = homeid, MatchNum = roundNums },
            },
            homeid
        );

    /// <summary>
    /// Answers a request made with ApplyExtendRound. The route is another one, and a refusal is
    /// sent too.
    /// </summary>
    public static void ReplyExtendRound(int homeid, bool accept) =>
        Send(
            "home.home.apply_extend_match_process",
            new()
            {
                ReqHomeApplyExtendMatchProcess = new() { HomeId = homeid, Accept = accept },
            },
            homeid
        );

    // ---- seats ----

    [CalledByPatches]
    public static void GetChangeSeatInfo() =>
        Send("home.player.get_self_change_seat_info", new() { ReqHomeGetSelfChangeSeatInfo = new() { Uid = Uid } }, Room);

    /// <summary>
    /// Sends the session as well as the target, as an empty text without a login. The room is the
    /// current one, so call it while the player is in that room.
    /// </summary>
    [CalledByPatches]
    public static void ApplyChangeSeat(long targetUid) =>
        Send(
            "home.player.apply_change_seat",
            new()
            {
                ReqHomeApplyChangeSeat = new() { TargetUid = targetUid, Session = Login?.session ?? "" },
            },
            Room
        );

    /// <summary>
    /// The targetUid is the player whose request is decided, not the one who decides.
    /// </summary>
    [CalledByPatches]
    public static void ManageChangeSeatApply(long targetUid, bool agree) =>
        Send(
            "home.player.manage_change_seat_apply",
            new()
            {
                ReqHomeManageChangeSeatApply = new() { TargetUid = targetUid, Agree = agree },
            },
            Room
        );
}
