using System.Numerics;
using Lumora.Engine.Platform;

namespace Lumora.Client.Lobby;

/// <summary>Sets up a friend room: game-type tabs on the left, the form of the chosen type, switches and buttons below.</summary>
public sealed partial class CreateFriendRoomWindow : BaseWindow
{
    public Transform leftPart = null!,
        centerPart = null!,
        scrollContent = null!;
    public CreateRoomLeftGroup leftGroup = null!;
    public CreateFriendRoomContentGroup contentGroup = null!;
    public ScrollView contentRect = null!;
    public CreateFriendRoomScoreList createRoomList = null!;

    /// <summary>The window while it is open.</summary>
    public static CreateFriendRoomWindow? Shown => App.WindowManager.GetWindow<CreateFriendRoomWindow>(WindowConst.CreateFriendRoomWindow);

    public override void InitUI()
    {
        base.InitUI();
        Place();
        this.WhenResized(Place);
        BuildSwitches();
        leftGroup.Changed += ChangeIndex;
    }

    /// <param name="data">A game type selects its tab; without one the tab of the last room is shown.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        App.MessageCenter.Dispatch(EventConst.OpenCreateRoom);
        leftGroup.Init();
        RuleBook.Load(() => { }); // for the rule pages that a question mark of the form opens
        contentGroup.Init(leftGroup.GameType);
        HideList();
        leftGroup.SelectType(Args(data).Optional(0, GameType.TypeNone));
        CheckShowOnlyGroup();
        ShowGuideIfNeed();
    }

    /// <summary>Another tab was selected.</summary>
    void ChangeIndex()
    {
        contentGroup.Init(leftGroup.GameType);
        // The guides of 潮汕麻将 are for those who have played it, and for those who choose it here.
        PlayerInfoMgr.Instance.hasPlayChaoShanNum = 1;
        contentRect.StopMovement();
        scrollContent.AnchoredPosition = Vector2.Zero;
        if (leftGroup.GameType == GameType.TypeHuiZhouZhuangBuHua)
            DecideFlowerScoreGuide();
        ShowGuideIfNeed();
    }

    public void HideList() => createRoomList.HideListBtn();

    void OnScrollerMove() => HideList();

    void OnReset()
    {
        GameUtils.ToastTips("已重置");
        contentGroup.Reset();
        voiceConfig?.Reset();
        dingweiConfig?.Reset();
        OnlyGroupConfig?.Reset();
    }

    /// <summary>The form keeps what was chosen, and shows again when the records are closed.</summary>
    void OnLook()
    {
        App.WindowManager.HideWindow(WindowConst.CreateFriendRoomWindow);
        App.WindowManager.Open(WindowConst.HistoryRecord, false);
    }

    /// <summary>A press beside a tip or the drop-down list closes it.</summary>
    protected override void OnFrame()
    {
        if (Stage.Host.Input.Touches is not [{ Phase: TouchPhase.Began } touch, ..])
            return;
        bool Misses(SceneObject? panel) => !App.DisplayUtils.CheckTouchUIRect(touch.Position, panel);
        // A press on the tip's own button is left to that button, which would otherwise open the tip again.
        if (Misses(dingweiTip) && Misses(dingweiTipBtn))
            dingweiTip.SetActive(false);
        if (Misses(onlyGroupTip) && Misses(onlyGroupTipBtn))
            onlyGroupTip.SetActive(false);
        if (Misses(createRoomList.OpenFrame))
            HideList();
    }

    /// <summary>The back key closes what lies open on the form before the form itself.</summary>
    protected internal override bool PressClose()
    {
        if (!dingweiTip.Active && !onlyGroupTip.Active && createRoomList.OpenFrame == null)
            return base.PressClose();
        dingweiTip.SetActive(false);
        onlyGroupTip.SetActive(false);
        HideList();
        App.AudioManager.PlaySound(AudioPath.WinCloseNew);
        return true;
    }

    /// <summary>On a wider screen the tabs and the form move apart, by 70 for each 280 of its width.</summary>
    void Place()
    {
        var extra = (App.DeviceManager.GetScreenWidth() - GlobalConst.DesignScreenWidth) / 280;
        App.DisplayUtils.SetLocalPosX(leftPart, -50 * extra - 580);
        App.DisplayUtils.SetLocalPosX(centerPart, 20 * extra + 120);
    }
}
