using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// A friend room before its match: the room's number, whether friends can come in by it, and the buttons to invite others, get ready and
/// start.
/// </summary>
public sealed class WaitingRoom : OverlayElement
{
    const int DefaultPlayers = 4;

    /// <summary>The width to which an invitation cuts names, in half-width characters.</summary>
    const int LongestName = 12;

    public SceneObject roomNumberGroup = null!,
        openSign = null!,
        letInBtn = null!,
        closeGameBtn = null!,
        inviteBtn = null!,
        CopyBtn = null!,
        multyStart = null!,
        readyBtn = null!;
    public Text roomNumberTxt = null!,
        openTxt = null!,
        multyStartLab = null!,
        readyLab = null!;

    readonly PressGuard startPress = new();

    static int WantedPlayers => Model!.homeConfig.Int("playerNum", DefaultPlayers);

    public override void Reset()
    {
        foreach (var part in (SceneObject[])[Object, roomNumberGroup, inviteBtn, CopyBtn, multyStart, readyBtn])
            part.SetActive(false);
    }

    /// <summary>Shows what the player can do while the room has this many players.</summary>
    public override void Refresh()
    {
        if (!TableSeats.BeforeDeal)
            return;
        Object.SetActive(true);
        Overlay.GetCompt()?.UpdateReadyBtn();
        Overlay.autoPlay.HideSwitch();
        if (Model?.homeInfo is not { } room)
            return;
        var wanted = WantedPlayers;
        var seated = room.JoinPlayerMap.Count;
        var owner = GameUtils.GetIsHomeOwner();
        if (seated >= wanted || WeChatController.Instance.IsWeChatAppInstalled())
        {
            // Also when all seats are taken: a robot makes way for a friend.
            inviteBtn.SetActive(GameUtils.isShareOpen());
            CopyBtn.SetActive(true);
        }
        roomNumberGroup.SetActive(true);
        roomNumberTxt.Value = $"{room.HomeId:000 000}";
        Overlay.header.stakeLine.SetActive(false); // the room's plate would repeat the number
        multyStart.SetActive(owner && seated < wanted && seated is 2 or 3);
        multyStartLab.Value = $"{seated}人开局";
        readyLab.Value = owner ? "开始游戏" : "准 备";
        var shown = owner ? seated == wanted : Model.GetMyPlayerStatus() == PlayerStatus.PlayerStatusJoin;
        readyBtn.SetActive(shown);
        if (shown)
            PlayerInfoMgr.Instance.hasEmitReadyGo = true;
    }

    // ---- friends from other computers ----

    /// <summary>Who is at somebody else's server has come in himself.</summary>
    bool IsOpen => Stage.Single<ClientSettings>().IsRemote || Stage.Single<OpenGame>() is { IsOpen: true, IsInNewNetwork: false };

    /// <summary>The game can be opened, closed or cut off from its network at any time.</summary>
    protected override void OnFrame()
    {
        if (Model?.homeInfo is not { } room)
            return;
        openSign.SetActive(IsOpen);
        letInBtn.SetActive(!IsOpen);
        closeGameBtn.SetActive(IsOpen && !Stage.Single<ClientSettings>().IsRemote);
        openTxt.Value =
            // Whoever else sits here now is a robot, and makes way for a friend. Both texts are of one length, so the button beside them stays.
            !IsOpen ? (room.JoinPlayerMap.Count > 1 ? "电脑先陪您打" : "好友还进不来")
            // In a room whose seats are taken, a robot may still make way for a friend.
            : room.JoinPlayerMap.Count < WantedPlayers || !Model.homeConfig.Get("isFull").Is(JsonValueKind.True) ? "好友输入房号就能进来"
            : "人已到齐";
    }

    void OnLetIn() => Stage.Single<OpenGame>().LetIn();

    void OnCloseGame() => Stage.Single<OpenGame>().Manage();

    // ---- ready and start ----

    /// <summary>Whether all the others are ready. If not, tells the player who is late.</summary>
    static bool IsAllReady()
    {
        if (Model?.homeInfo is not { } room)
            return true;
        string[] late =
        [
            .. room
                .JoinUidMap.Values.Where(uid => uid != GameContext.Uid)
                .Select(uid => room.JoinPlayerMap.GetValueOrDefault(uid))
                .OfType<Bean_Stage_PlayerInfo>()
                .Where(player => player.Status != (int)PlayerStatus.PlayerStatusReady)
                .Select(player => player.Nickname),
        ];
        if (late.Length > 0)
            GameUtils.ToastTips(Text.Literal(string.Join('、', late)) + "尚未准备");
        return late.Length == 0;
    }

    void OnReady()
    {
        GameUIView.TouchItem();
        if (Model?.homeInfo is not { } room)
            GameUtils.OnDataError();
        else if (!GameUtils.GetIsHomeOwner())
        {
            if (!startPress.Accept())
                return;
            MahjongSocketCmd.ReqFriendRoomReady(room.HomeId);
            Statistic.FriendRoomReady();
        }
        else if (IsAllReady() && startPress.Accept())
        {
            MahjongSocketCmd.MultyStart(room.HomeId);
            Statistic.FriendRoomStart();
        }
    }

    /// <summary>Starts with fewer players than the room has seats.</summary>
    void OnMultyStart()
    {
        GameUIView.TouchItem();
        if (!IsAllReady() || !startPress.Accept())
            return;
        if (Model?.homeInfo is not { } room)
        {
            GameUtils.OnDataError();
            return;
        }
        MahjongSocketCmd.MultyStart(room.HomeId);
        Statistic.MultyStart(room.JoinPlayerMap.Count.ToString());
    }

    // ---- the invitation ----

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

    public static string GetOwnerName() => Model?.homeInfo is { } room ? Model.GetPlayerInfoByUid(room.OwnerUid)?.Nickname ?? "" : "";

    /// <summary>The players that an invitation shows: one entry a seat, empty where nobody sits.</summary>
    public static List<Dictionary<string, object?>> GetPlayerList() =>
        [
            .. GameUtils
                .GetDirectionArray()
                .Select(d =>
                    Model?.GetPlayerInfoByDirection(d) is { } player
                        ? new Dictionary<string, object?>
                        {
                            ["url"] = player.AvtarUrl,
                            ["nickname"] = App.StringUtils.NameReplace(player.Nickname, LongestName),
                        }
                        : []
                ),
        ];
}
