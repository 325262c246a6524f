using System.Globalization;
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The friend-room menu: create, join, records, share and copy id. Used as a lobby panel or as a window.</summary>
public sealed class FriendRoomWindow : BaseWindow
{
    /// <summary>How far to the right the menu begins to slide in.</summary>
    const float Aside = 100;

    /// <summary>By how much the ground is widened on a long screen.</summary>
    const float LongScreenGround = 1.1f;

    /// <summary>Where the records button stands without the share button: in its place.</summary>
    const float RecordsAlone = 501;

    public Text uid = null!;
    public Transform groupTransform = null!;
    public CanvasGroup canvasGroup = null!;
    public SceneObject WechatBtn = null!,
        ShareBtn = null!,
        recordBtn = null!;
    public Transform? bgRectTransform;

    static string Uid => GameContext.Uid.ToString(CultureInfo.InvariantCulture);

    protected override void OnStart()
    {
        this.WhenResized(WidenGround);
        InitInfo(GameContext.Uid);
        if (!WeChatController.Instance.IsWeChatAppInstalled() || !GameUtils.isShareOpen() || Android.GetChannel() == AndroidChannel.OPPO)
        {
            ShareBtn.SetActive(false);
            App.DisplayUtils.SetLocalPosX(recordBtn.Transform, RecordsAlone);
        }
        WechatBtn.SetActive(false); // the mini-game is offered nowhere
    }

    protected override void OnEnable()
    {
        (GameUtils.friendRoomIsOpen, GameUtils.openFriendRoom) = (true, false);
        Statistic.FriendRoomsShown();
    }

    protected override void OnDisable() => GameUtils.friendRoomIsOpen = false;

    public void InitInfo(int uidInt) => uid.Value = $"ID:{uidInt}";

    public override void Open(object?[] data)
    {
        base.Open(data);
        WidenGround();
    }

    void WidenGround() => App.DisplayUtils.WidenOnLongScreen(bgRectTransform, LongScreenGround);

    public void PlayShowWindow()
    {
        WidenGround();
        ClearSequences();
        isAnimating = true;
        (canvasGroup.Interactable, canvasGroup.Alpha) = (false, 0);
        groupTransform.LocalPosition = new Vector3(Aside, 0, 0);
        AddSequence(Stage.Tweens.Play(Tween.FadeGroup(canvasGroup, 1, AnimationTime).With(Eases.OutSine)));
        AddSequence(
            Stage
                .Tweens.Play(Tween.MoveLocalX(groupTransform, 0, AnimationTime).With(Eases.InSine))
                .Set(() =>
                {
                    isAnimating = false;
                    canvasGroup.Interactable = true;
                })
        );
    }

    /// <param name="action">Shows the lobby again, which fades the menu out.</param>
    public void PlayHideWindow(Action action)
    {
        action();
        isAnimating = GameUtils.friendRoomIsOpen = false;
        FeatureHooks.Current.RaiseWindowClosed(); // a greeting may wait for it
    }

    // ---- the buttons ----

    void OnBack()
    {
        if (App.ViewManager.GetView<NewHallView>(ViewConst.Hall) is { } hall && hall.friendRoomWindow == this)
            hall.CloseFriendRoom();
        else
            OnClickClose();
    }

    void OnCreateRoom()
    {
        if (GameUtils.CheckHasRoom())
            return;
        Statistic.FriendRoomsClick(Statistic.FriendRoomsButton.Create);
        GameUtils.OFRoom(GameType.TypeNone, false);
    }

    void OnJoinRoom()
    {
        if (GameUtils.CheckHasRoom())
            return;
        Statistic.FriendRoomsClick(Statistic.FriendRoomsButton.Join);
        App.WindowManager.Open(WindowConst.JoinRoomWindow);
    }

    /// <summary>Only reports the click: there are no clubs, so the template has no button for it.</summary>
    [CalledByPatches]
    void OnClub()
    {
        if (!GameUtils.CheckHasRoom())
            Statistic.FriendRoomsClick(Statistic.FriendRoomsButton.Club);
    }

    void OnRecord()
    {
        Statistic.FriendRoomsClick(Statistic.FriendRoomsButton.Records);
        App.WindowManager.Open(WindowConst.HistoryRecord, false);
    }

    void OnShare()
    {
        Statistic.FriendRoomsClick(Statistic.FriendRoomsButton.Share);
        ShareUtils.ShareGame();
    }

    void OnWechat() => ShareUtils.LaunchMiniGame("");

    void OnCopy()
    {
        CopiedTexts.Copy(Uid);
        GameUtils.ToastTips("复制成功");
    }
}
