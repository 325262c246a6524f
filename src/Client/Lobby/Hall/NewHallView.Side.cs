namespace Lumora.Client.Lobby;

/// <summary>
/// The activities at the left edge, and every red point. The server ranks the activities, each feature says whether it has something
/// now, and the first four show.
/// </summary>
public sealed partial class NewHallView
{
    const int MostIcons = 4;
    const float TopSlot = 214,
        Slot = 90;

    public Transform LeftBtnNodeTrans = null!;
    public SceneObject WelfareCenterBtnPoint = null!;

    readonly List<HallIcon> LeftHallIconList = [];
    readonly Dictionary<EHallLeftBtnID, HallIcon> icons = [];
    CarnivalTaskIcon? carnivalTaskIcon;
    SceneObject? carnivalEffect;
    ActivityVO? RedVO;
    bool isNoviceWelfareBtnNotVisible = true;

    void InitLeftBtnViewData()
    {
        Add("CarnivalIcon", OnCarnival, () => CarnivalMgr.Instance.IsCarnivalVaild());
        Add("FreeGold", OnOpenFreeGold, () => GameUtils.isShareOpen() && Login.fc.freeGold == 1);
        Add("BtnSign", OnSign, () => App.SignManager.IsOpen());
        carnivalTaskIcon = Add("CarnivalTaskIcon").Object.GetComponent<CarnivalTaskIcon>();
        Add("NoviceWelfare", OnNoviceWelfare, () => !isNoviceWelfareBtnNotVisible);
        rechargeIcon = Add("Recharge", hasSomething: () => rechargeIcon is { successInit: true }).Object.GetComponent<RechargeIcon>();
        Add("AppGuide", OnAppGuide, () => App.AppGuideManager.ShowAppGuideBtn());
        Add("CoinVideo", OnGetCoinByRewardVideo, CheckVideoRewardIcon);
        Add("BtnOnlineReward", OnOnlineReward, () => TimedOnlineRewardMgr.Instance.isOpen);
        Add("BtnCustomService", OnCustomService, () => false);
        ResetLeft();
        if (HallModel.Current is { } hall)
            LeftHallIconList.Sort(
                (a, b) => hall.GetUpdateHallLeftBtnPriority(a.GetBtnID()).CompareTo(hall.GetUpdateHallLeftBtnPriority(b.GetBtnID()))
            );
    }

    /// <param name="template">In assets/ui/lobby/icons.</param>
    /// <param name="click">None for an icon that answers its clicks itself.</param>
    /// <param name="hasSomething">See <see cref="HallIcon.HasSomething"/>.</param>
    HallIcon Add(string template, Action? click = null, Func<bool>? hasSomething = null)
    {
        var icon = Templates.Instantiate<HallIcon>(template, LeftBtnNodeTrans);
        if (click != null)
            icon.SetOnClick(click);
        icon.HasSomething = hasSomething;
        icons[icon.GetBtnID()] = icon;
        LeftHallIconList.Add(icon);
        return icon;
    }

    /// <summary>Hides all icons except the carnival task, which shows and hides itself.</summary>
    void ResetLeft()
    {
        foreach (var icon in LeftHallIconList)
            if (icon.HasSomething != null)
                icon.Object.SetActive(false);
    }

    void UpdateLeftInner()
    {
        needUpdateLeft = false;
        foreach (var icon in LeftHallIconList)
            icon.Object.SetActive(
                icon.HasSomething is not { } hasSomething || hasSomething() && HallModel.Current?.IsLeftBtnActivate(icon.GetBtnID()) == true
            );

        ShowRedPoint(EHallLeftBtnID.AppGuide, App.AppGuideManager.GetAwardText() != "");
        ShowRedPoint(EHallLeftBtnID.Sign, App.SignManager.IsRed());
        ShowRedPoint(EHallLeftBtnID.Carnival, CarnivalMgr.Instance.showCarnivalIconRed);
        needUpdateWelfareRed = true;
        UpdateFreeGoldRedPoint(null);
        GreyIfAsked(EHallLeftBtnID.Recharge);
        if (icons[EHallLeftBtnID.Carnival].Object.ActiveSelf)
            FrameCarnival();
        PlaceIcons();
    }

    void ShowRedPoint(EHallLeftBtnID id, bool shows) => icons[id].redPoint?.SetActive(shows);

    /// <summary>In the grey display mode, greys an icon that may have appeared after the lobby was greyed.</summary>
    void GreyIfAsked(EHallLeftBtnID id)
    {
        if (GameUtils.Gray)
            App.DisplayUtils.SetGray(icons[id].Object);
    }

    void PlaceIcons()
    {
        var (top, placed) = (TopSlot, 0);
        foreach (var icon in LeftHallIconList)
        {
            if (placed == MostIcons)
                icon.Object.SetActive(false);
            if (!icon.Object.ActiveSelf || icon.Object == carnivalTaskIcon?.Object && !carnivalTaskIcon.content.ActiveSelf)
                continue;
            icon.Transform.LocalPosition = new(icon.Transform.LocalPosition.X, top - Slot / 2, 0);
            top -= Slot;
            placed++;
        }
    }

    /// <summary>Adds the animated frame to the carnival icon.</summary>
    void FrameCarnival()
    {
        if (GameUtils.Gray)
        {
            App.DisplayUtils.SetGray(icons[EHallLeftBtnID.Carnival].Object);
            return;
        }
        if (carnivalEffect != null)
            return;
        carnivalEffect = Templates.Instantiate("CarnivalHallBtnSpine", icons[EHallLeftBtnID.Carnival].Transform);
        carnivalEffect.Transform.SetAsFirst();
    }

    protected override Text? VideosLeft => icons.GetValueOrDefault(EHallLeftBtnID.CoinVideo)?.additionalTxt;

    /// <summary>Whether a video still earns something today; the icon counts what is left.</summary>
    public bool CheckVideoRewardIcon() => PaysVideos();

    protected override void OnVideoReward(bool granted) => UpdateLeft();

    // ---- red points: something can be claimed or read now, without a payment or a video ----

    void OnUpdateLeft(object? body) => UpdateLeft();

    void UpdateWelfareCenterRedPoint(object? data) => needUpdateWelfareRed = true;

    void UpdateFreeGoldRedPoint(object? data)
    {
        ShowRedPoint(EHallLeftBtnID.FreeGold, App.FreeGoldMgr.CanGetFreeGold());
        GreyIfAsked(EHallLeftBtnID.FreeGold);
    }

    void OnShowCarnivalIconRedPoint(object? body) => ShowRedPoint(EHallLeftBtnID.Carnival, CarnivalMgr.Instance.showCarnivalIconRed);

    void CheckOnlineRewardIcon(object? body)
    {
        UpdateLeft();
        needUpdateWelfareRed = true;
    }

    void UpdateWelfareCenterRedPointInner()
    {
        needUpdateWelfareRed = false;
        WelfareCenterBtnPoint.SetActive(
            ConfigCenter.Instance.HasConfig(ConfigConst.HomeConfig) && App.AlmsMgr.CanGetReward()
                || App.SignManager.RewardState() == WelfareCenterRewardState.canGety
                || TimedOnlineRewardMgr.Instance.CheckCanGetAward()
        );
    }

    /// <summary>The notice button lights up for whatever has a red point in its window, and opens it there.</summary>
    public override void UpdateRed() =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ActivityCenter,
            text =>
            {
                if (!this.IsAlive())
                    return;
                RedVO = FirstNew(ActivityVO.Notice) ?? FirstNew(ActivityVO.Activity);
                NoticeBtn
                    .Transform.Find("redPoint")
                    ?.Object.SetActive(App.NoticeManager.IsShowRed() || App.NoticeManager.UnseenBoard != null || RedVO != null);

                ActivityVO? FirstNew(int type) => App.NoticeManager.Entries(text, type).Find(entry => entry.IsUnseen);
            }
        );

    /// <summary>There may be a new notice among the configurations.</summary>
    void OnConfigChange(object? body) => UpdateRed();
}
