/*
 * Draws the top of the profile and handles its buttons. ShowHeader repaints everything from the
 * login data for the player's own profile and from the fetched score for anyone else; OpenUI runs
 * it when a player is first shown, and the name and portrait events run it again. The change
 * handlers open other windows or send a request, and the outcome returns through those events or,
 * for the gender, through a callback.
 */
namespace Lumora.Client.Lobby;

/// <summary>The profile's header: portrait, name, id and gender, and what the player may change of them.</summary>
public sealed partial class RoleInfoComponent
{
    /// <summary>Milliseconds between the logout and the next login.</summary>
    const int LoginDelay = 500;

    public IconBase avatar = null!;
    public Text nickname = null!,
        uid = null!;
    public Image GenderIcon = null!;
    public SceneObject uidCopyBtn = null!,
        SexGrp = null!,
        maleChoose = null!,
        femaleChoose = null!,
        ownerBtn = null!,
        SyncWechatInfoBtn = null!;

    /// <summary>The pens beside what the player may change: his name and his portrait.</summary>
    public SceneObject ResetBtn = null!,
        avatarPen = null!;

    /// <summary>
    /// True from sending a gender change until its callback runs, so a second tap cannot start
    /// another one meanwhile.
    /// </summary>
    bool changingGender;

    static bool InLobby => App.ViewManager.IsShow(ViewConst.Hall);
    bool IsShowRestBtn => IsMyInfo && App.SceneController.GetCurSceneKey() == SceneConst.Hall;

    /// <summary>
    /// Login data carries the portrait and gender in avatarUrl and gender, another player's answer
    /// in avtarUrl and sex, so each read has to pick the field by IsMyInfo.
    /// </summary>
    void ShowHeader()
    {
        var user = IsMyInfo ? Me : score.userInfo ?? new();
        avatar.SetData(new IconData(IsMyInfo ? user.avatarUrl : user.avtarUrl, ScoreUid));
        nickname.Value = user.nickname;
        uid.Value = $"ID:{ScoreUid}";
        // Opponents at a coin table stay anonymous.
        uid.Object.SetActive(IsMyInfo || App.SceneController.GetCurSceneKey() != SceneConst.Game || !TableNow.IsCoinMatch);
        uidCopyBtn.SetActive(IsMyInfo);
        SexGrp.SetActive(IsMyInfo);
        // The pens need the own profile in the hall scene and no messenger; with a messenger,
        // OpenUI may offer SyncWechatInfoBtn instead.
        var changes = IsShowRestBtn && !ProfileChanges.HasMessenger;
        ResetBtn.SetActive(changes);
        avatarPen.SetActive(changes);
        GenderIcon.Object.SetActive(!IsMyInfo);
        InitGender(IsMyInfo ? user.gender : user.sex);
        ownerBtn.SetActive(RoomHandOver.IsOffered(ScoreUid) && App.RoleInfoManager.CurScene != RoleInfoScene.HistoryRecord);
    }

    /// <summary>
    /// A gender of 0, as for a player whose data has not come yet, lights femaleChoose, since it
    /// tests for anything but 1.
    /// </summary>
    void InitGender(int gender)
    {
        maleChoose.SetActive(gender == UserInfo.Male);
        femaleChoose.SetActive(gender != 1);
        GenderIcon.Sprite = gender == UserInfo.Male ? "info_icon_02" : "info_icon_03";
    }

    /// <summary>
    /// The zero is handed to ResetNickNameWindow at its next opening, so the used-up change counts
    /// without fetching the score again.
    /// </summary>
    void OnUpdateNickName(object? _)
    {
        score.canModifyNickname = 0;
        ShowHeader();
    }

    void OnUpdateAvatar(object? _)
    {
        score.canModifyHeader = 0;
        ShowHeader();
    }

    void OnCopyUid()
    {
        GameUtils.ToastTips("复制成功", 2);
        CopiedTexts.Copy($"{ScoreUid}");
    }

    /// <summary>
    /// Does nothing over the open record window, enlarges the portrait outside the hall, and in the
    /// hall opens the selection if changes are permitted.
    /// </summary>
    void OnChangeAvatar()
    {
        if (App.WindowManager.IsShow(WindowConst.HistoryRecord))
            return;
        if (!InLobby)
            App.WindowManager.Open(WindowConst.BigAvatarWindow, avatar.icon.Texture);
        else if (IsCanRest() && IsShowRestBtn)
            App.WindowManager.Open(WindowConst.SelectAvatarWindow, score.canModifyHeader);
    }

    void OnResetNickName()
    {
        if (IsCanRest() && IsShowRestBtn)
            App.WindowManager.Open(WindowConst.ResetNickNameWindow, score.canModifyNickname);
    }

    bool IsCanRest() => IsMyInfo && ProfileChanges.IsCanRest();

    void OnSetGender(int gender)
    {
        if (gender == Me.gender || changingGender)
            return;
        Statistic.ProfileGender();
        changingGender = true;
        // Shows the choice before the answer; the callback then repaints from Me.gender, so the
        // marks end on the stored value whether or not it changed.
        InitGender(gender);
        new GenderChange(() =>
        {
            changingGender = false;
            // The profile may be gone by the time the callback runs.
            if (this.IsAlive())
                InitGender(Me.gender);
        }).Send(gender);
    }

    void OnSetOwner()
    {
        RoomHandOver.Ask(ScoreUid);
        App.WindowManager.Close(WindowConst.RoleInfoWindow);
    }

    /// <summary>Logs in again, which fetches the name and the picture from the account.</summary>
    void OnSyncWechatInfo()
    {
        // Cached notices, sign-in data and the session are cleared before the logout, so the next
        // login does not start from them. The login itself waits 500 ms after the logout message
        // to the host.
        App.NoticeManager.ResetData();
        App.SignManager.ResetData();
        App.ConnManager.ClearSession();
        GameUtils.Logout(true);
        Android.SendToJava(AndroidType.Logout);
        TimerManager.Instance.doOnce(LoginDelay, () => Android.SendToJava(AndroidType.WechatLogin));
    }
}
