/*
 * Shows the round number of a table among friends, and takes its players from the waiting room to
 * the first deal. The update methods read room, seats and rules afresh from Model and switch the
 * buttons to match. The press handlers only send requests, leaving the buttons as they are until
 * the next update. The banner has two writers, a rule component and the wait for the owner;
 * startTipsOnUse gives the component precedence until HideStartTips releases it.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The round counter, the ready and start buttons, and the banner.</summary>
public partial class GameUIView
{
    const int DefaultPlayers = 4,
        DefaultRounds = 4;
    const float BesideEachOther = 150,
        TipsPlace = 95;
    const string StartGame = "开始游戏";

    public SceneObject freindUIGroup = null!,
        roundCountGroup = null!,
        readyBtn = null!,
        multyStart = null!,
        inviteBtn = null!,
        CopyBtn = null!,
        roomNumberGroup = null!,
        startTips = null!,
        startBtnGroup = null!,
        changeDeskBtnGroup = null!;
    public Text roundCountLabel = null!,
        readyLab = null!,
        multyStartLab = null!,
        roomNumberTxt = null!,
        startTipsLabel = null!,
        labNextRemain = null!;

    /// <summary>
    /// Shared by the ready press and both ways of starting, so they draw on the same guard.
    /// </summary>
    readonly PressGuard startPress = new();
    int time;
    Routine? timer;

    /// <summary>A rule component is showing its own text on the banner.</summary>
    bool startTipsOnUse;

    /// <summary>
    /// Falls back to the given value while either the room or its rules are missing.
    /// </summary>
    static int RuleOf(string key, int otherwise) =>
        Model is { homeInfo: not null, homeConfig: { } rules } ? rules.Int(key, otherwise) : otherwise;

    // ---- the round's number ----

    public void UpdateRoundBtn()
    {
        roundCountGroup.SetActive(IsAmongFriends);
        if (!IsAmongFriends)
            return;
        var round = Model?.roundInfo?.RoundNum ?? 1;
        // A replay takes its total from the recording instead of the room's rules.
        var total = IsReplay ? RecordManager.Instance.totalNum : RuleOf("roundNum", DefaultRounds);
        roundCountLabel.Value = IsReplay ? $"{round}/{total}" : $"{round}/{total}<color=#FFFFFE>  局</color>";
        // Extension is offered in the last round only, such as 4/4; any other update takes the
        // button away again.
        if (IsFriendRoom && round == total)
            extendMatch.Offer();
        else
            extendMatch.HideExtendRoundBtn();
    }

    // ---- before the match ----

    void UpdateReadyBtn()
    {
        if (Model?.homeInfo is { } room)
        {
            var (wanted, seated) = (RuleOf("playerNum", DefaultPlayers), room.JoinPlayerMap.Count);
            var owner = GameUtils.GetIsHomeOwner();
            // With a free seat and no WeChat installed, both buttons keep the state they had.
            if (seated >= wanted || WeChatController.Instance.IsWeChatAppInstalled())
            {
                inviteBtn.SetActive(seated < wanted && GameUtils.isShareOpen());
                CopyBtn.SetActive(true);
            }
            roomNumberGroup.SetActive(true);
            // Pads to six digits in two groups: 12345 reads "012 345".
            roomNumberTxt.Value = $"{room.HomeId:000 000}";
            // The pattern covers both numbers, so a short start needs two or three seated: in a
            // room for four either will do, in a room for three only two.
            multyStart.SetActive(owner && seated < wanted && seated is 2 or 3);
            multyStartLab.Value = $"{seated}人开局";
            readyLab.Value = owner ? StartGame : "准 备";
            // The owner's button waits for a full table; a guest's shows only while his status is
            // still joined, so it goes once he is ready.
            var shown = owner ? seated == wanted : Model.GetMyPlayerStatus() == PlayerStatus.PlayerStatusJoin;
            readyBtn.SetActive(shown);
            if (shown)
                PlayerInfoMgr.Instance.hasEmitReadyGo = true;
        }
        // Runs even without a room, and last, so the rule component can change what was set above.
        GetCompt()?.UpdateReadyBtn();
    }

    /// <summary>
    /// Names the players who are not ready in a toast and returns false. Without a room it returns
    /// true, so callers must check for the room themselves.
    /// </summary>
    static bool IsAllReady()
    {
        if (Model?.homeInfo is not { } room)
            return true;
        // Goes by JoinUidMap and leaves out the local player. A uid without an entry in
        // JoinPlayerMap adds no name and does not hold up the start.
        string[] late =
        [
            .. room
                .JoinUidMap.Values.Where(uid => uid != GameContext.Uid)
                .SelectMany(uid => room.JoinPlayerMap.Values.Where(player => player.Uid == uid))
                .Where(player => player.Status != (int)PlayerStatus.PlayerStatusReady)
                .Select(player => player.Nickname),
        ];
        if (late.Length > 0)
            GameUtils.ToastTips(Text.Literal(string.Join(",", late)) + "尚未准备");
        return late.Length == 0;
    }

    void OnReady()
    {
        TouchItem();
        if (Model?.homeInfo is not { } room)
            GameUtils.OnDataError();
        else if (!GameUtils.GetIsHomeOwner())
        {
            if (!startPress.Accept())
                return;
            MahjongSocketCmd.ReqFriendRoomReady(room.HomeId);
            // Readiness comes first in this condition, so a start refused for late players does
            // not use up the guard.
            Statistic.FriendRoomReady();
        }
        else if (IsAllReady() && startPress.Accept())
        {
            MahjongSocketCmd.MultyStart(room.HomeId);
            Statistic.FriendRoomStart();
        }
    }

    void OnMultyStart()
    {
        TouchItem();
        if (!IsAllReady() || !startPress.Accept())
            return;
        // Still needed here, because IsAllReady passes when there is no room.
        if (Model?.homeInfo is not { } room)
        {
            GameUtils.OnDataError();
            return;
        }
        MahjongSocketCmd.MultyStart(room.HomeId);
        Statistic.MultyStart(room.JoinPlayerMap.Count.ToString());
    }

    void OnInviteFriend()
    {
        Statistic.FriendRoomInvite();
        ShareMgr.Instance.StartShare();
    }

    /// <summary>The toast appears once the text is on the clipboard.</summary>
    void OnCopy()
    {
        if (Model?.homeInfo is { } room)
            App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.ShareWithActivity(room.HomeId, "", true);
        Statistic.CopyRoomId();
    }

    /// <summary>
    /// Empty when there is no room or the owner's player info is not found.
    /// </summary>
    public string GetOwnerName() => Model?.homeInfo is { } room ? Model.GetPlayerInfoByUid(room.OwnerUid)?.Nickname ?? "" : "";

    /// <summary>One entry a seat; none where nobody sits.</summary>
    public List<Dictionary<string, object?>> GetPlayerList() =>
        [
            .. GetDirectionArray()
                .Select(d =>
                    Model?.GetPlayerInfoByDirection(d) is { } player
                        ? new Dictionary<string, object?>
                        {
                            ["url"] = player.AvtarUrl,
                            ["nickname"] = App.StringUtils.NameReplace(player.Nickname, 12),
                        }
                        : []
                ),
        ];

    // ---- the banner ----

    void CheckShowStartTips()
    {
        // The component's text stays until HideStartTips, whatever the seats do meanwhile.
        if (startTipsOnUse)
            return;
        var waits = false;
        if (IsFriendRoom && !GameUtils.GetIsHomeOwner() && Model is { homeInfo.Status: (int)HomeStatus.Uninit } table)
        {
            var seated = GetDirectionArray().Select(table.GetPlayerInfoByDirection).OfType<Bean_Stage_PlayerInfo>().ToArray();
            // All is true of an empty list, hence the minimum of two. The owner's seat counts too,
            // so his status must also be ready.
            waits = seated.Length >= 2 && seated.All(player => player.Status == (int)PlayerStatus.PlayerStatusReady);
        }
        startTips.SetActive(waits);
        if (waits)
            startTipsLabel.Value = $"等待房主 {HighlightedOnDark($" [{Text.Literal(GetOwnerName())}]")} 开始游戏";
    }

    /// <param name="text">The rule component's text.</param>
    /// <param name="pos">How much higher than usual.</param>
    public virtual void ShowStartTips(string text, float pos)
    {
        startTipsOnUse = true;
        PlaceTips(pos + (App.DeviceManager.GetIsLongDevice() ? BaseHandView.ExtraHeightForLongDevice : 0));
        startTips.SetActive(true);
        startTipsLabel.Value = text;
    }

    /// <summary>
    /// Gives the banner back at its usual height but leaves it hidden; the waiting text returns
    /// only with the next CheckShowStartTips.
    /// </summary>
    public void HideStartTips()
    {
        PlaceTips(0);
        startTips.SetActive(false);
        startTipsOnUse = false;
    }

    void PlaceTips(float higher)
    {
        var t = startTips.Transform;
        // Sets the height outright instead of adding to the current one, so repeated calls do not
        // drift. With higher 20 and a banner 60 tall, Y is 20 + 95 + 30 = 145.
        t.AnchoredPosition = t.AnchoredPosition with { Y = higher + TipsPlace + t.Height / 2 };
    }
}
