using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// What the local player may do now, one button each and a way to let it pass. The server allows, this only offers: it opens with its
/// offer, with 0 for the way out of a choice of tiles, or with "MingPai" for an open hand. A press sends one answer and closes it.
/// </summary>
public partial class ActionSelectView : BaseView
{
    const float FirstX = 880,
        offX = 180,
        Inset = 50,
        PreviewRoom = 100,
        FireDelay = 0.2f;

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

    /// <summary>Burns round the way to let a win pass that will count double.</summary>
    public Figure btnPassFireSpine = null!;

    /// <summary>Beside a win: its tile and what it is worth. 0 for an own draw, 1 for a discard.</summary>
    public WinPreview grp0 = null!,
        grp1 = null!;

    object? data;
    bool pickupAction,
        showHu,
        showGuohu;
    ActionType kongType;
    Sequence? fire;

    /// <summary>What the panel was opened with, until that is answered or withdrawn.</summary>
    object? openOffer;
    bool suspended;

    /// <summary>One of a replay's panels: it shows what a recorded player was offered, whatever the local player is doing.</summary>
    public bool showsRecording;

    public override ViewConst GetViewKey() => showsRecording ? ViewConst.None : ViewConst.ActionSelect;

    /// <summary>The table is built: nothing is offered yet.</summary>
    public void InitSpine() => HideAllBtns();

    /// <summary>Auto-play begins: the buttons go, but the offer is kept.</summary>
    public void SuspendOffer()
    {
        var kept = openOffer;
        HideAllBtns();
        (openOffer, suspended) = (kept, true);
    }

    /// <summary>Auto-play has ended: an offer that is still open shows again.</summary>
    public void ResumeOffer()
    {
        if (suspended && openOffer is { } kept && Object.Active)
            Open([kept]);
    }

    public void HideAllBtns()
    {
        (openOffer, suspended) = (null, false);
        for (var i = 0; i < btnsGroup.ChildCount; i++)
            if (btnsGroup.Child(i).Object.GetComponent<ActionButton>() is { } button)
                button.Hide();
        fire?.Kill();
        btnPassFireSpine.Object.SetActive(false);
    }

    /// <summary>The open offer holds a win.</summary>
    public bool HasHu() => Offers(data) is { } offers && HoldsWin(offers);

    static MapField<int, bool>? Offers(object? push) =>
        push switch
        {
            Push_Desk_ActionPickupInfo draw => draw.ActionMap,
            Push_Desk_ActionPollingInfo claim => claim.ActionMap,
            _ => null,
        };

    static bool HoldsWin(MapField<int, bool> offers) => offers.ContainsKey((int)ActionType.Ron) || offers.ContainsKey((int)ActionType.Tumo);

    /// <summary>Whatever is not offered is not there.</summary>
    public ActionButton? GetBtnByAction(int code) =>
        (ActionType)code switch
        {
            0 => btnCancel,
            ActionType.Chii => btnChii,
            ActionType.Pon => btnPong,
            ActionType.MinKong or ActionType.AnKong or ActionType.KaKong => btnKong,
            ActionType.Ron => btnRon,
            ActionType.Tumo => btnTumo,
            ActionType.BaoTing => btnBaoTing,
            _ => null,
        };

    // ---- an offer ----

    /// <summary>For the player, who has nothing to decide then: a press would come too late.</summary>
    bool ServerPlays => !showsRecording && Overlay?.GetIsAutoPlay() == true;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        btnPassFireSpine.Object.SetActive(false);
        showHu = showGuohu = false;
        switch (datas)
        {
            case [0]:
                HideAllBtns();
                btnCancel.Show();
                FixBtnPosition();
                openOffer = 0;
                break;
            case []:
                HideAllBtns();
                break;
            case ["MingPai"]:
                if (btnCancel.Object.ActiveSelf || ServerPlays)
                    return;
                CheckMingPai();
                FixBtnPosition();
                break;
            case [var push, ..] when Offers(push) is { } offers:
                data = push;
                pickupAction = push is Push_Desk_ActionPickupInfo;
                if (!ServerPlays)
                    ShowOffers(offers);
                openOffer = push;
                if (ServerPlays)
                    SuspendOffer();
                break;
            default:
                Args(datas).LogMismatch(0, typeof(Push_Desk_ActionPickupInfo), typeof(Push_Desk_ActionPollingInfo));
                break;
        }
    }

    void ShowOffers(MapField<int, bool> offers)
    {
        HideAllBtns();
        grp0.Object.SetActive(false);
        grp1.Object.SetActive(false);
        showHu = HoldsWin(offers);
        showGuohu = showHu && CanPassForDouble();
        if (CanPass(offers))
            btnPass.Show(showGuohu ? "guo2" : "guo");
        if (showGuohu)
            LightFire();
        foreach (var code in offers.Keys)
        {
            if (GetBtnByAction(code) is not { } button || button == btnCancel)
                continue;
            if (button == btnKong)
                kongType = (ActionType)code;
            if (button == btnRon)
                grp1.Show(
                    (data as Push_Desk_ActionPollingInfo)?.RiverCardInfo is { } discard ? GameUtils.ChangeToHandCardInfo(discard) : null
                );
            if (button == btnTumo)
                grp0.Show(DrawnTile());
            button.Show();
        }
        CheckMingPai();
        FixBtnPosition();
    }

    /// <summary>Who has won plays on by rule and may only let a meld pass, in the unlimited games not even beside a win.</summary>
    bool CanPass(MapField<int, bool> offers)
    {
        if (!GameUtils.IsAreaScMj() || OwnHand?.GetScmjAb() is not { hasHuPai: true })
            return true;
        var melds = offers.Keys.Any(code =>
            (ActionType)code is ActionType.Chii or ActionType.Pon or ActionType.MinKong or ActionType.AnKong or ActionType.KaKong
        );
        return melds && !(GameUtils.IsCrazyMj() && showHu);
    }

    /// <summary>In one game a win let pass makes the next one count more, so many times.</summary>
    static bool CanPassForDouble() =>
        Model is { homeInfo: { Category: (int)GameType.TYPE_GUOHU100 } room } && PassedWins < Json.Parse(room.HomeConfig).Int("guoHuLimit");

    static int PassedWins => Model?.guoHuCountMap?.GetValueOrDefault(GameContext.Uid) ?? 0;

    void LightFire()
    {
        fire?.Kill();
        fire = Stage
            .Tweens.Sequence()
            .AppendInterval(FireDelay)
            .AppendCallback(() =>
            {
                btnPassFireSpine.Object.SetActive(true);
                btnPassFireSpine.Play(PassedWins > 0 ? "gphhy" : "gphhy2", loop: true);
            });
        AddSequence(fire);
    }

    static Bean_Card_HandCardInfo? DrawnTile() =>
        Model?.handCardMap?.GetValueOrDefault(GameContext.Uid)?.HandCardMap is { } hand && hand.Count % 3 == 2
            ? hand.Values.MaxBy(tile => tile.Wid)
            : null;

    /// <summary>From the right: the way out stands at the edge, a win leaves room for its preview.</summary>
    void FixBtnPosition()
    {
        var x = FirstX;
        var first = true;
        for (var i = btnsGroup.ChildCount - 1; i >= 0; i--)
        {
            var button = btnsGroup.Child(i);
            if (!button.Object.ActiveSelf)
                continue;
            if (first && button != btnPass.Transform && button != btnCancel.Transform)
                x -= Inset;
            first = false;
            App.DisplayUtils.SetLocalPosX(button, x);
            x -= offX;
            if (button == btnTumo.Transform && grp0.Object.ActiveSelf || button == btnRon.Transform && grp1.Object.ActiveSelf)
                x -= PreviewRoom;
        }
    }

    // ---- the answer ----

    void OnBtnChiiClicked() => Choose(ActionType.Chii);

    void OnBtnPongClicked() => Choose(ActionType.Pon);

    void OnBtnKongClicked() => Choose(kongType);

    void OnBtnRonClicked() => Choose(ActionType.Ron);

    void OnBtnTumoClicked() => Choose(ActionType.Tumo);

    void OnBtnBaoTingClicked()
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

    void OnBtnCancelClicked()
    {
        MahjongSocketCmd.ActionSelect(0, pickupAction);
        View?.HideCardsSelectPanel();
        View?.ShowTingMark();
        Close([]);
    }

    void OnBtnPassClicked()
    {
        if (!btnMingPai.Object.ActiveSelf && !btnCancelMingpai.Object.ActiveSelf)
        {
            MahjongSocketCmd.ActionSelect(0, pickupAction);
            View?.ShowTingMark();
            View?.HideActionSelectPanel();
            if (showHu && !showGuohu && Model?.homeInfo?.Category == (int)GameType.TYPE_GUOHU100)
                GameUtils.ToastTips("过胡加倍次数已达到最大!", 2);
        }
        Close([]);
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        if (!btnsGroup.Object.IsAlive())
            return; // the scene is being taken down
        HideAllBtns();
        Object.SetActive(false);
    }
}

/// <summary>The tile that wins, and the multiple that the server has announced for it. It is shown once.</summary>
public sealed class WinPreview : BaseBehaviour
{
    public FrontHandCard card = null!;
    public Text num = null!;

    public void Show(Bean_Card_HandCardInfo? tile)
    {
        var shown = tile != null && Model is { huScore: > 0 };
        Object.SetActive(shown);
        if (!shown || Model is not { } table)
            return;
        card.SetCardInfo(tile!);
        num.Value = (IsCoinMatch ? App.StringUtils.Num4chn(table.huScore) : table.huScore.ToString()) + "倍";
        table.huScore = 0;
    }
}
