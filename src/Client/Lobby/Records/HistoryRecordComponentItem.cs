namespace Lumora.Client.Lobby;

/// <summary>The row of one friend match: its room, its players with their points, and buttons for details, rules and replay.</summary>
public sealed class HistoryRecordComponentItem : BaseScrollerListRender
{
    const int Slots = 4;
    const float TitleLeft = 71,
        LeastPlate = 86,
        PlateMargin = 10;

    /// <summary>A digit's width as a share of the font size.</summary>
    const float DigitWidth = 0.6f;

    /// <summary>Game type, room number, rounds, time and owner.</summary>
    public Text txt1 = null!,
        txt2 = null!,
        txt3 = null!,
        txt4 = null!,
        txt5 = null!;

    /// <summary>The rules button.</summary>
    public SceneObject? btn1;

    public SceneObject? replayBtn;

    /// <summary>Details and replay, in the player-information window.</summary>
    public SceneObject? btn2,
        btn3;
    public SceneObject? CheckBox,
        checkImg;

    /// <summary>The player slots, from position 1: the group, the owner's mark, name, points, picture and the plate below the points.</summary>
    public SceneObject[] player = null!,
        hz = null!;
    public Text[] nameLabel = null!,
        num = null!;
    public IconBase[] avatar = null!;
    public Image[] icon = null!;

    /// <summary>Which list the template is for.</summary>
    public bool isClub,
        isRoleInfo;

    RecordsView? view;

    /// <summary>The round details of the match opened last are to open again, after a replay that was started there.</summary>
    [CalledByPatches]
    public static bool ShowRecordDetail
    {
        get => App.HistoryRecordManager.ReplayReturn.ToDetails;
        set => App.HistoryRecordManager.ReplayReturn.ToDetails = value;
    }

    [CalledByPatches]
    public static int ClickType => MatchDetails.Purpose;

    public MyFriendRoomRecord ItemData => (MyFriendRoomRecord)data!;
    RecordsView? View => view ??= Object.GetComponentInParents<RecordsView>();

    public override void DataChanged()
    {
        var caption = ItemData.Caption;
        (txt1.Value, txt2.Value, txt3.Value) = (caption.Game, caption.Room, caption.Rounds);
        (txt4.Value, txt5.Value) = (isClub ? caption.Ended : caption.Started, caption.Owner);
        for (var slot = 1; slot <= Slots; slot++)
        {
            player[slot].SetActive(slot <= caption.Players.Length);
            if (slot <= caption.Players.Length)
                ShowPlayer(slot, caption.Players[slot - 1]);
        }
        checkImg?.SetActive(ItemData.isChecked);
        CheckBox?.SetActive(View?.AllowsSums != false);
        btn1?.SetActive(!isRoleInfo && !ItemData.hideRule && View?.Source.Days.IsThirtyDays != true);
        var hasReplay = ReplayLoader.CanShow((GameType)ItemData.record.GameType);
        replayBtn?.SetActive(hasReplay);
        FitWidth();
        if (!isRoleInfo)
            return;
        var own = RoleHistoryRecordComponent.IsOwn && App.SceneController.GetCurSceneKey() == SceneConst.Hall;
        btn2?.SetActive(own);
        btn3?.SetActive(own && hasReplay);
    }

    void ShowPlayer(int slot, MatchCaption.Player shown)
    {
        nameLabel[slot].Value = shown.Name;
        (num[slot].Value, num[slot].Colour) = (shown.PointsText, MeaningColours.OfAmount(shown.Points));
        icon[slot].Sprite = MeaningColours.MeaningOf(shown.Points) switch
        {
            Meaning.Gain => "info_bg_11",
            Meaning.Loss => "info_bg_12",
            _ => "info_bg_even",
        };
        if (!isRoleInfo)
            icon[slot].Transform.Width = MathF.Max(LeastPlate, shown.PointsText.Length * num[slot].FontSize * DigitWidth + PlateMargin);
        hz[slot].SetActive(shown.IsOwner);
        avatar[slot].SetData(shown.Icon);
    }

    /// <summary>The rules button stands right after the game's name.</summary>
    void FitWidth()
    {
        if (btn1 != null && !isClub)
            btn1.Transform.AnchoredPosition = btn1.Transform.AnchoredPosition with
            {
                X = TitleLeft + txt1.PreferredWidth + btn1.Transform.Width / 2,
            };
    }

    // ---- unlocked replays ----

    /// <summary>The server has unlocked this thirty-day match: its replay starts.</summary>
    [CalledByPatches]
    public void OnLongRecordReplayUnlock(object? res)
    {
        App.MessageCenter.RemoveListener(HttpMsg.LONG_RECORD_UNLOCK_REPLAY, OnLongRecordReplayUnlock);
        if (!GameUtils.CheckHttpResData(Json.Parse(res)))
            return;
        ItemData.record.ReviewSwitch = true;
        OnReplayClick();
    }

    /// <summary>Notes whether this match may be replayed; an answer about another match is ignored.</summary>
    [CalledByPatches]
    public void OnUnlockReplay(object? res)
    {
        var answer = Json.Parse(res);
        if (
            !GameUtils.CheckHttpResData(answer)
            || answer.Get("data").Get("reviewinfo") is not { } review
            || review.Long("bid") != ItemData.record.BattleId
        )
            return;
        App.MessageCenter.RemoveListener(HttpMsg.REQ_UNLOCK_REPLAY, OnUnlockReplay);
        ItemData.record.ReviewSwitch = review.Bool("isopen");
    }

    // ---- the controls ----

    void OnDetailClick() => View?.OpenDetails(ItemData);

    void OnRuleBtnClick() => MatchDetails.OpenRules(new(ItemData, isRoleInfo));

    void OnReplayClick() => View?.StartReplay(ItemData);

    void OnCheck()
    {
        ItemData.isChecked = !ItemData.isChecked;
        checkImg?.SetActive(ItemData.isChecked);
        App.MessageCenter.Dispatch(EventConst.RECORD_SUM_SELECT_CHANGE, ItemData.isChecked);
    }

    void OnPlayer(int index)
    {
        if (ItemData.Caption.Players.ElementAtOrDefault(index)?.Icon.uid is not { } uid)
            return;
        var info = App.RoleInfoManager;
        if (isRoleInfo && uid == info.CurScoreUid)
        {
            (View as RoleHistoryRecordComponent)?.OnShownPlayer.Invoke();
            return;
        }
        if (isRoleInfo)
            (info.BackToRoleUid, info.BackToRoleScene) = (info.CurScoreUid, info.CurScene);
        info.OpenRoleInfo(uid, RoleInfoScene.HistoryRecord);
    }
}
