namespace Lumora.Client.Lobby;

/// <summary>
/// The records tab of the player-information window, for any player. Its host calls <see cref="InitUI"/>, <see cref="InitData"/>,
/// <see cref="OpenUI"/> each time the tab is shown, and <see cref="Close"/>. Template: "RoleHistoryRecordComponent".
/// </summary>
public sealed class RoleHistoryRecordComponent : RecordsView
{
    internal static readonly Request<JsonNode> Privacy = new(UrlData.SEE_MY_RECORD, HttpMsg.SEE_MY_RECORD);

    public SceneObject DownGroup = null!,
        HideBtn = null!,
        HideSelect = null!,
        HideTxt = null!;

    /// <summary>The shown player's own picture was pressed in a row; the host goes to its first tab.</summary>
    public UiEvent OnShownPlayer { get; } = new();

    public override bool IsInProfile => true;
    protected override float TipX => 40;

    static RoleInfoManager Shown => App.RoleInfoManager;
    public static bool IsOwn => Shown.CurScoreUid == GameContext.Uid;
    static bool IsPublic => PlayerInfoMgr.Instance.ScoreData is not { seeMyRecord: 0 };

    public void InitUI() => ShowTip(null);

    public void InitData()
    {
        Begin(new(IsOwn ? 0 : Shown.CurScoreUid));
        Privacy.Listen(this, OnSeeMyRecordBack);
    }

    public void OpenUI()
    {
        if (Shown.IsLoading)
        {
            ShowAlone(Loading);
            return;
        }
        InitSeeMyRecord();
        Refresh(allowed => totalScoreGroup.Object.SetActive(allowed && !IsOwn));
        var hidden = !IsOwn && !IsPublic;
        DownGroup.SetActive(!hidden);
        if (!hidden)
        {
            OpenFirstTab();
            TapGroup.SetActive(true); // the coin tab shows even when it is the only one
            return;
        }
        ShowAlone("该玩家隐藏了自己的战绩哦~");
    }

    void ShowAlone(string tip)
    {
        foreach (var part in (SceneObject[])[TapGroup, FriendGroup, GoldGroup, DownGroup, chooseDay.Object])
            part.SetActive(false);
        ShowTip(tip);
    }

    public override void OpenGold()
    {
        base.OpenGold();
        if (IsGoldOnlyChannel || !GameUtils.isFriendRoomHistoryOpen())
            btnFriend0.SetActive(false);
    }

    /// <param name="datas">Changes nothing. Patches pass it.</param>
    public void Close(object?[] datas)
    {
        if (IsOwn && Source != null)
            (Shown.myTab, Shown.mylastChoose) = (tab, Source.Days.index + 1);
        End();
    }

    /// <summary>The host has fetched them with the rest of the player's information.</summary>
    protected override void LoadGold() => UpdateGoldData([.. Shown.CurGoldCacheData]);

    // ---- hiding the player's own records ----

    void InitSeeMyRecord()
    {
        HideBtn.SetActive(IsOwn);
        HideTxt.SetActive(IsOwn);
        HideSelect.SetActive(IsOwn && !IsPublic);
    }

    void OnSeeMyRecord()
    {
        if (IsOwn)
            MahjongHttpCmd.SeeMyRecord(IsPublic ? 0 : 1);
    }

    void OnSeeMyRecordBack(JsonNode data)
    {
        if (data.Get("see") is { } see)
            (PlayerInfoMgr.Instance.ScoreData ??= new()).seeMyRecord = see.AsInt();
        GameUtils.ToastTips("修改成功");
        InitSeeMyRecord();
        Statistic.ProfileRecordsPrivacy();
    }
}
