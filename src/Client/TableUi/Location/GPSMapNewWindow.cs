namespace Lumora.Client.TableUi;

/// <summary>The location map: the four seats and the distances between them. This file: opening, and unlocking the full check.</summary>
public sealed partial class GPSMapNewWindow : BaseWindow
{
    const float UnlockTime = 2.8f;

    enum Status
    {
        Locked,
        Unlocking,
        Unlocked,
    }

    public SceneObject BtnHelp = null!;

    /// <summary>The radar that turns while the check is being unlocked.</summary>
    public SceneObject scanner = null!;

    Status status;

    /// <summary>The room has the position check on: everybody sees the distances.</summary>
    bool gpsOpen;

    /// <summary>The display variant that also shows the player's own seat's details.</summary>
    bool newDisplay;

    static Status StatusByCards => ProtectMgr.Instance.RoundCardNum >= 1 ? Status.Unlocked : Status.Locked;

    /// <param name="data">The answer to the request for the others' list, and the room's position switch. The menu passes neither.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        var others = Args(data).Optional<PbMessage>(0);
        gpsOpen = Args(data).Optional(1, TableNow.IsFriendRoom && TableNow.Room is { positionSwitch: true });
        status = others?.PushStagePlayMoreList?.IsOpenCard == true || ProtectMgr.IsCardInUse ? Status.Unlocked : StatusByCards;
        Listen(SocketMsg.Push_Stage_Play_More_List, GetOthersList);
        Listen(EventConst.UPDATE_PROTECT_INFO, UpdateProtectInfo);
        Listen(EventConst.UPDATE_VIP_INFO, OnVipUpdate);
        Listen(EventConst.GET_GEO_LOCATION, OnGeoLocation);
        BtnAuth.SetActive(false);
        BtnReport.SetActive(false);
        LocationConfig.Fetch(
            this,
            LocationConfig.MapDisplay,
            entry =>
            {
                newDisplay = LocationConfig.DataOf(entry).Int("newDisplay") == 1;
                Detects[0].SetActive(newDisplay);
                BtnHelp.SetActive(newDisplay);
                UpdateView(pull: others == null);
            }
        );
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        StopCountdown();
    }

    protected override void OnDestroy()
    {
        StopCountdown();
        base.OnDestroy();
    }

    /// <param name="pull">Also asks the server whether the full check is on.</param>
    public void UpdateView(bool pull)
    {
        places = new(TablePlaces.SetPlayers(TableNow.Model));
        BtnAuth.SetActive(false);
        BtnReport.SetActive(false);
        scanner.SetActive(status == Status.Unlocking);
        DrawLines();
        DrawIcons();
        if (pull)
            GetOthers(includeMe: false);
        DrawDetectPanel();
        DrawCountdown();
        if (Addresss[0].Value == LockedAddress)
            WeChatController.Instance.CheckIOSLocation();
    }

    /// <summary>Plays the unlocking animation.</summary>
    public void PlayAni()
    {
        status = Status.Unlocking;
        UpdateView(false);
        this.Delay(
            UnlockTime,
            () =>
            {
                status = Status.Unlocked;
                UpdateView(false);
            }
        );
    }

    void GetOthers(bool includeMe)
    {
        var uids = places.Players.Skip(includeMe ? 0 : 1).OfType<Bean_Stage_PlayerInfo>().Select(player => player.Uid).ToList();
        if (uids.Count > 0)
            MahjongSocketCmd.ReqOthers(uids);
    }

    void GetOthersList(object? data)
    {
        if (data is not PbMessage { PushStagePlayMoreList: { } list })
            return;
        if (!list.IsOpenCard)
            status = StatusByCards;
        var asksForCheck = list.Scene == 1;
        if (asksForCheck || status == Status.Locked && list.IsOpenCard)
            PlayAni();
        else
            UpdateView(false);
    }

    void UpdateProtectInfo(object? ignored)
    {
        if (status == Status.Locked)
            GetOthers(includeMe: true);
        DrawCountdown();
    }

    void OnHelp() => App.WindowManager.Open(WindowConst.GPSTipWindow);
}
