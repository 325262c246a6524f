using System.Globalization;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The location check on the overlay: when it shows, the card count, and which window opens.</summary>
public sealed class LocationCheck : OverlayElement
{
    const float UseTipTime = 3;

    /// <summary>In quick mode the notice of the check waits for so long.</summary>
    const float QuickModeDelay = 2;

    public SceneObject GPSGroup = null!,
        GpsRed = null!,
        _gpsUseTipBg = null!;

    /// <summary>Tells of something new in the map. Code patches show it; opening the map hides it.</summary>
    public SceneObject GPSTipImgNew = null!;
    public LocationIcon GpsImg = null!;
    public Text GpsNum = null!,
        _gpsUseTipLable = null!;
    public PositionOnEntry positionOnEntry = null!;

    int enteredHomeId;

    /// <summary>The player has asked for the map, which needs the others' positions.</summary>
    Press? mapPress;

    static ProtectMgr Protection => ProtectMgr.Instance;

    public override void Open()
    {
        Listen(EventConst.UPDATE_GPS_ROUNDCARD, OnUpdateGpsRoundCard);
        GpsRed.SetActive(false);
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ShopAntiCheatConfig,
            _ =>
            {
                if (this.IsAlive())
                    Protection.GetRoundCardNum(_ => UpdateRoundCardNum());
            }
        );
    }

    public override void RoomGone() => GPSGroup.SetActive(false);

    // ---- when the group shows ----

    /// <summary>The player enters a friend room: shows the group and reports the position.</summary>
    public void CheckGPS()
    {
        if (IsReplay)
            return;
        if (Room is not { } rules || !IsFriendRoom)
        {
            GPSGroup.SetActive(false);
            return;
        }
        // The overlay outlives a room that is played again, and the new room does not know the position yet.
        var homeId = Model?.homeInfo?.HomeId ?? 0;
        if (enteredHomeId != 0 && enteredHomeId != homeId)
            GPSGroup.SetActive(false);
        enteredHomeId = homeId;

        var isGpsTest = GetIsGpsTest();
        if (!rules.positionSwitch)
            positionOnEntry.ReportGps(isGpsTest);
        else if (!GPSGroup.ActiveSelf)
        {
            if (GameUtils.IsQuickMode())
                this.Delay(QuickModeDelay, TellOfCheck);
            else
                TellOfCheck();
            positionOnEntry.ReportGps(isGpsTest);
        }
        GPSGroup.SetActive(rules.positionSwitch || isGpsTest);
        GpsImg.Refresh();
    }

    static void TellOfCheck() => GameUtils.ToastTips("当前房间已开启IP和位置防作弊检测!");

    /// <summary>At the start of a round and after a reload: only friend rooms keep the group.</summary>
    public void HideGPS()
    {
        GPSGroup.SetActive(IsFriendRoom);
        GpsImg.Refresh();
    }

    public void ShowGPS()
    {
        GPSGroup.SetActive(true);
        if (App.ControllerManager.GetController<GameController>(ControllerConst.Game) is { } logic)
            logic.showGps = true;
    }

    /// <summary>Whether the start-of-game test applies to this game type: -2 in the switch means all types, -1 none.</summary>
    public static bool GetIsGpsTest() =>
        PlayerInfoMgr.Instance.loginData?.sw?.supNoCheatCardTest switch
        {
            [-2, ..] => true,
            null or [-1, ..] => false,
            var categories => Room is { } rules && categories.Contains(rules.category),
        };

    // ---- the card count ----

    void OnUpdateGpsRoundCard(object? ignored) => UpdateRoundCardNum();

    public void UpdateRoundCardNum()
    {
        if (!GPSGroup.IsAlive())
            return;
        GpsNum.Value = Protection.RoundCardNum.ToString(CultureInfo.InvariantCulture);
        GpsRed.SetActive(Protection.RoundCardNum >= 1 && !VipMgr.Instance.GetIsVip());
        GpsImg.Refresh();
    }

    // ---- the map windows ----

    /// <param name="e">With 1 the map opens only in rooms that have the position check on.</param>
    public void OnShowGPSNewMap(int e)
    {
        if (!IsFriendRoom || Model is not { } table)
            return;
        GPSTipImgNew.SetActive(false);
        if (table.roundInfo?.RoundStatus == (int)RoundStatus.Final)
            GameUtils.ShowSysTipsNew(PopUpType.NORMAL, "房间已解散，暂无防作弊信息");
        else if (!GetIsGpsTest())
            App.WindowManager.Open(WindowConst.GPSMapWindow);
        else
        {
            Direction[] others = [Direction.Right, Direction.Top, Direction.Left];
            var uids = others.Select(table.GetPlayerInfoByDirection).OfType<Bean_Stage_PlayerInfo>().Select(player => player.Uid).ToList();
            if (e != 1 || Room is { positionSwitch: true })
                Press.Ask(ref mapPress, () => AskForOthers(uids), withMask: true);
            else
                AskForOthers(uids);
        }
    }

    void AskForOthers(IEnumerable<long> uids)
    {
        ListenOnce(SocketMsg.Push_Stage_Play_More_List, OnGetOthers);
        MahjongSocketCmd.ReqOthers(uids);
    }

    void OnGetOthers(object? data)
    {
        var answer = data as PbMessage;
        var gpsOpen = Room is { positionSwitch: true };
        LocationConfig.Fetch(
            this,
            LocationConfig.Reporting,
            entry =>
            {
                if (entry != null)
                    Protection.GetRoundCardNum(_ => OpenRequestedMap(answer, gpsOpen));
            }
        );
    }

    void OpenRequestedMap(PbMessage? answer, bool gpsOpen)
    {
        if (mapPress?.Take() == true && this.IsAlive())
            App.WindowManager.Open(WindowConst.GPSMapNewWindow, answer, gpsOpen);
    }

    public void ShowGPSUseTip(bool success)
    {
        _gpsUseTipLable.Value = success ? "成功开启超级防作弊" : "未开启超级防作弊";
        Announce(_gpsUseTipBg, UseTipTime, NoticeRank.Action);
    }
}
