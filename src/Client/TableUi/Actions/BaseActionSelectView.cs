using System.Numerics;
using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>What the newer and the classic action panel share: the buttons of an offer, and the answer that each one sends.</summary>
public abstract class BaseActionSelectView : BaseView
{
    /// <summary>More room between a win and the button that throws it away: a slip of the hand must not cost the win.</summary>
    protected const float BesideWin = 130;

    /// <summary>What the panel is opened with to show only its cancel button, beside a choice of tiles.</summary>
    public const int CancelOnly = 0;

    /// <summary>What it is opened with to offer playing with an open hand.</summary>
    public const string OpenHand = "MingPai";

    /// <summary>The answer that takes no action.</summary>
    const int Decline = 0;

    /// <summary>The height of the marks that tell which tile to discard.</summary>
    const float TingMarks = 52;

    /// <summary>From the screen's middle to the end of the last button, and from its right edge to the chat's left one.</summary>
    const float ButtonsReach = 328,
        ChatReach = 456;

    /// <summary>The buttons, from left to right.</summary>
    public Transform btnsGroup = null!;
    public ActionButton btnChii = null!,
        btnPong = null!,
        btnKong = null!,
        btnRon = null!,
        btnTumo = null!,
        btnBaoTing = null!,
        btnPass = null!,
        btnCancel = null!;

    /// <summary>The winning tile and its multiple, shown beside the win button: 0 for a draw, 1 for a discard.</summary>
    public WinPreview grp0 = null!,
        grp1 = null!;

    /// <summary>The server's last offer.</summary>
    object? data;

    /// <summary>It follows the player's own draw, not another player's discard.</summary>
    protected bool pickupAction;

    /// <summary>Which kong the kong button makes.</summary>
    ActionType kongType;

    /// <summary>What the panel was opened with, until that is answered or withdrawn.</summary>
    object? openOffer;

    /// <summary>Auto-play has hidden the buttons of the open offer.</summary>
    bool suspended;

    /// <summary>Runs while the buttons of an offer wait for the hand to lie still.</summary>
    Sequence? coming;

    /// <summary>How far the panel has moved from its place in the template.</summary>
    Vector2 shift;

    /// <summary>How far the buttons stand above their place for what lies between them and the own tiles.</summary>
    public float AboveMarks { get; private set; }

    /// <summary>How far the buttons have moved out from under the chat. They stay there when it closes: a second tap must not meet another button.</summary>
    float besideChat;

    /// <summary>One of a replay's panels: it shows what a recorded player was offered, whatever the local player is doing.</summary>
    public bool showsRecording;

    // Both panels exist in every scene, but only the one that the player gets may register under the key.
    public override ViewConst GetViewKey() =>
        !showsRecording && this is ActionSelectViewOld == ActionSelectViewOld.IsChosen ? ViewConst.ActionSelect : ViewConst.None;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.WhenResized(FitScreen);
    }

    protected override void OnFrame()
    {
        if (showsRecording)
            return;
        var marks = View?.ShowsTingMarks == true ? TingMarks : 0;
        var beside =
            btnCancel.Object.ActiveSelf ? 0 // it belongs to the tile choices, which stay
            : App.WindowManager.IsShow(WindowConst.ChatWindow)
                ? MathF.Max(0, ButtonsReach + ChatReach - App.DeviceManager.GetScreenWidth() / 2)
            : besideChat;
        if (marks == AboveMarks && beside == besideChat)
            return;
        AboveMarks = marks;
        besideChat = beside;
        FitScreen();
    }

    /// <summary>Auto-play begins: the buttons go, but the offer is kept.</summary>
    public void SuspendOffer()
    {
        var kept = openOffer;
        HideAllBtns();
        openOffer = kept;
        suspended = true;
    }

    /// <summary>Auto-play has ended: an offer that is still open shows again.</summary>
    public void ResumeOffer()
    {
        if (suspended && openOffer is { } kept && Object.Active)
            Open([kept]);
    }

    public virtual void HideAllBtns()
    {
        openOffer = null;
        suspended = false;
        coming?.Kill();
        coming = null;
        for (var i = 0; i < btnsGroup.ChildCount; i++)
            if (btnsGroup.Child(i).Object.GetComponent<ActionButton>() is { } button)
                button.Hide();
    }

    /// <summary>The player has buttons to choose from, or gets them in a moment.</summary>
    public bool IsOffering
    {
        get
        {
            if (coming != null)
                return true;
            for (var i = 0; i < btnsGroup.ChildCount; i++)
                if (btnsGroup.Child(i).Object.Active)
                    return true;
            return false;
        }
    }

    /// <summary>The server's last offer holds a win, also once it has been answered.</summary>
    public bool HasHu() => Offers(data) is { } offers && HoldsWin(offers);

    static MapField<int, bool>? Offers(object? push) =>
        push switch
        {
            Push_Desk_ActionPickupInfo draw => draw.ActionMap,
            Push_Desk_ActionPollingInfo claim => claim.ActionMap,
            _ => null,
        };

    protected static bool HoldsWin(MapField<int, bool> offers) =>
        offers.ContainsKey((int)ActionType.Ron) || offers.ContainsKey((int)ActionType.Tumo);

    /// <summary>The room's rules force a win, so there is nothing to pass.</summary>
    protected static bool MustWin(MapField<int, bool> offers) => HoldsWin(offers) && Model?.homeConfig.Bool("forceWin") == true;

    /// <summary>The button of an action code; null for a code without one.</summary>
    public ActionButton? GetBtnByAction(int code) =>
        (ActionType)code switch
        {
            (ActionType)Decline => btnCancel,
            ActionType.Chii => btnChii,
            ActionType.Pon => btnPong,
            ActionType.MinKong or ActionType.AnKong or ActionType.KaKong => btnKong,
            ActionType.Ron => btnRon,
            ActionType.Tumo => btnTumo,
            ActionType.BaoTing => btnBaoTing,
            _ => null,
        };

    // ---- an offer ----

    /// <summary>Auto-play is on, so the player has nothing to decide.</summary>
    protected bool ServerPlays => !showsRecording && Overlay?.autoPlay.IsOn == true;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        FitScreen();
        switch (datas)
        {
            case [CancelOnly]:
                HideAllBtns();
                pickupAction = DrawnTile() != null; // a player who came back meanwhile has not seen the offer itself
                btnCancel.Show();
                FixBtnPosition();
                openOffer = CancelOnly;
                break;
            case []:
                HideAllBtns();
                break;
            case [OpenHand]:
                OfferMingPai();
                break;
            case [var push, ..] when Offers(push) is { } offers:
                data = push;
                pickupAction = push is Push_Desk_ActionPickupInfo;
                if (!ServerPlays)
                    Build(offers, Args(datas).Optional(1, 0f));
                openOffer = push;
                if (ServerPlays)
                    SuspendOffer();
                break;
            default:
                Args(datas).LogMismatch(0, typeof(Push_Desk_ActionPickupInfo), typeof(Push_Desk_ActionPollingInfo));
                break;
        }
    }

    /// <summary>A long screen lifts the hand, and the panel with it.</summary>
    void FitScreen()
    {
        var lift = AboveMarks + (!showsRecording && App.DeviceManager.GetIsLongDevice() ? BaseHandView.ExtraHeightForLongDevice : 0);
        var wanted = new Vector2(-besideChat, lift);
        SetRectTransformPosOffset(wanted - shift);
        shift = wanted;
        // The cancel button stays level with the tile choices, which are not lifted.
        App.DisplayUtils.SetLocalPosY(btnCancel.Transform, -lift / btnsGroup.LocalScale.Y);
    }

    void Build(MapField<int, bool> offers, float delay)
    {
        HideAllBtns();
        grp0.Object.SetActive(false);
        grp1.Object.SetActive(false);
        if (delay > 0)
            AddSequence(coming = Stage.Tweens.Sequence().AppendInterval(delay).Set(Show));
        else
            Show();

        void Show()
        {
            coming = null;
            ShowOffers(offers);
            FixBtnPosition();
        }
    }

    /// <summary>Shows the button of each offer, and beside a win its tile and multiple.</summary>
    protected void ShowButtons(MapField<int, bool> offers, bool inUnits)
    {
        foreach (var code in offers.Keys)
        {
            if (GetBtnByAction(code) is not { } button || button == btnCancel)
                continue;
            if (button == btnKong)
                kongType = (ActionType)code;
            if (button == btnRon)
                grp1.Show(
                    (data as Push_Desk_ActionPollingInfo)?.RiverCardInfo is { } discard ? GameUtils.ChangeToHandCardInfo(discard) : null,
                    inUnits
                );
            if (button == btnTumo)
                grp0.Show(DrawnTile(), inUnits);
            ShowButton(button);
        }
    }

    protected virtual void ShowButton(ActionButton button) => button.Show();

    /// <summary>Only the newer panel offers to play with an open hand.</summary>
    protected virtual void OfferMingPai() { }

    protected abstract void ShowOffers(MapField<int, bool> offers);

    protected abstract void FixBtnPosition();

    protected bool IsWin(Transform button) => button == btnTumo.Transform || button == btnRon.Transform;

    /// <summary>The tile that the local player has just drawn; none while he waits for the others.</summary>
    static Bean_Card_HandCardInfo? DrawnTile() =>
        Model?.handCardMap?.GetValueOrDefault(GameContext.Uid)?.HandCardMap is { } hand && HandSize.HasExtraTile(hand.Count)
            ? hand.Values.MaxBy(tile => tile.Wid)
            : null;

    // ---- the answer ----

    protected void OnBtnChiiClicked() => Choose(ActionType.Chii);

    protected void OnBtnPongClicked() => Choose(ActionType.Pon);

    protected void OnBtnKongClicked() => Choose(kongType);

    protected void OnBtnRonClicked() => Choose(ActionType.Ron);

    protected void OnBtnTumoClicked() => Choose(ActionType.Tumo);

    protected void OnBtnBaoTingClicked()
    {
        MahjongSocketCmd.ActionSelect((int)ActionType.BaoTing, pickupAction);
        Close([]);
    }

    void Choose(ActionType action)
    {
        MahjongSocketCmd.ActionSelect((int)action, pickupAction);
        View?.HideTingMark();
        Close([]);
    }

    protected void OnBtnCancelClicked()
    {
        MahjongSocketCmd.ActionSelect(Decline, pickupAction);
        View?.HideCardsSelectPanel();
        Close([]);
        View?.ShowTingMark();
    }

    protected void Pass()
    {
        MahjongSocketCmd.ActionSelect(Decline, pickupAction);
        View?.HideActionSelectPanel();
        View?.ShowTingMark();
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        if (!btnsGroup.Object.IsAlive())
            return; // the scene is being taken down
        HideAllBtns();
        besideChat = 0;
        Object.SetActive(false);
    }
}
