/*
 * Shows one player's card and keeps it current while it is open. Open reads the arguments, draws
 * what is known at once and then sends the request; OnScoreInfo replaces the score and draws
 * again. The name and portrait events mark that change as used and redraw the header alone. Close
 * cancels the request, so a late answer cannot reach a closed card.
 */
namespace Lumora.Client.Lobby;

/// <summary>
/// The older player card: one page without totals or records, which fetches its statistics itself. Arguments: the player's id, the
/// kind of table, and optionally whether name and portrait may be changed.
/// </summary>
public sealed class RoleInfoWindow : BaseWindow
{
    public RoundImage Avatar = null!;
    public Text nickname = null!,
        uid = null!;
    public SceneObject ResetBtn = null!;
    public GameFiguresCard gameFigures = null!;

    ScoreInfoResultData score = new();
    long ScoreUid;
    int DeskType;
    /// <summary>
    /// Comes from the third argument and is false without it, so both change windows stay shut
    /// unless the caller permits them.
    /// </summary>
    bool IsShowRestBtn;

    bool IsMyInfo => ScoreUid == GameContext.Uid;
    /// <summary>
    /// Created on first use, because a field initializer cannot refer to this, and kept for later
    /// openings.
    /// </summary>
    ScoreInfoRequest Request => field ??= new(this, OnScoreInfo);

    public override void Open(object?[] data)
    {
        base.Open(data);
        // A boxed int does not match long, so an int id is recognised separately and widened.
        // Without an id the card shows the player's own data.
        ScoreUid = data is [int id, ..] ? id : Args(data).Optional<long>(0, GameContext.Uid);
        DeskType = Args(data).Optional(1, (int)HomeType.GoldGame);
        IsShowRestBtn = Args(data).Optional(2, false);
        ResetBtn.SetActive(IsShowRestBtn && Android.GetChannel() != AndroidChannel.OPPO);
        // Emptied before the first drawing, or a reused window would show the previous player's
        // figures until the answer comes.
        score = new();
        UpdateUI();
        Listen(EventConst.UpdateNickName, OnUpdateNickName);
        Listen(EventConst.UpdateAvatar, OnUpdateAvatar);
        Request.Send(ScoreUid);
    }

    public override void Close(object?[] data)
    {
        Request.Cancel();
        base.Close(data);
    }

    /// <summary>Downloads a picture and shows it as the portrait.</summary>
    [CalledByPatches]
    public void HttpGetTexture(string url) => PictureLoader.Load(Avatar, url);

    /// <summary>The width of the label's text on one line, at its font size and style.</summary>
    [CalledByPatches]
    public static float GetTxtWidth(Text text) => text.PreferredWidth;

    void OnScoreInfo(ScoreInfoResultData answer)
    {
        App.RobotInfoManager.Complete(answer);
        // The manager and this window hold the same object, so the zeros set by the two update
        // handlers are visible through both.
        PlayerInfoMgr.Instance.ScoreData = score = answer;
        UpdateUI();
    }

    void UpdateUI()
    {
        ShowHeader();
        // The games offered and each game's entry use the same DeskType, so a chosen game shows
        // figures from the kind of table the card was opened for.
        gameFigures.Show(
            GameFiguresCard.GamesOf(score, ScoreUid, DeskType),
            game => score.GetCurScoreInfoByCategory(ScoreUid, DeskType, game)
        );
    }

    void ShowHeader()
    {
        var user = IsMyInfo ? PlayerInfoMgr.Instance.loginData.userInfo : score.userInfo ?? new();
        Avatar.SetAsyncUrl(IsMyInfo ? user.avatarUrl : user.avtarUrl);
        nickname.Value = user.nickname;
        uid.Value = $"ID:{ScoreUid}";
    }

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

    /// <summary>
    /// Outside the hall a tap enlarges the portrait; in the hall it opens the selection, provided
    /// changes are permitted. With the record window open it does nothing.
    /// </summary>
    void OnChangeAvatar()
    {
        if (App.WindowManager.IsShow(WindowConst.HistoryRecord))
            return;
        if (!App.ViewManager.IsShow(ViewConst.Hall))
            App.WindowManager.Open(WindowConst.BigAvatarWindow, Avatar.Texture);
        else if (ProfileChanges.IsCanRest() && IsShowRestBtn)
            App.WindowManager.Open(WindowConst.SelectAvatarWindow, score.canModifyHeader);
    }

    void OnResetNickName()
    {
        if (ProfileChanges.IsCanRest() && IsShowRestBtn)
            App.WindowManager.Open(WindowConst.ResetNickNameWindow, score.canModifyNickname);
    }
}
