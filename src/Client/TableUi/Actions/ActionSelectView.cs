using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// The action panel: one button per action that the server offers, plus pass. Opened with the offer, or as its base's constants say.
/// A press sends one answer and closes it.
/// </summary>
public partial class ActionSelectView : BaseActionSelectView
{
    /// <summary>Where the rightmost button stands, and how far each of the others is from its right neighbour.</summary>
    const float FirstX = 880,
        offX = 180;

    /// <summary>How much further left a rightmost button stands that is neither pass nor cancel, and the room for a win's preview.</summary>
    const float Inset = 50,
        PreviewRoom = 100;
    const float FireDelay = 0.2f;

    /// <summary>The fire around the pass button when passing a win doubles the next one.</summary>
    public Figure btnPassFireSpine = null!;

    bool showHu,
        showGuohu;
    Sequence? fire;

    /// <summary>Hides all buttons; called when the table is built.</summary>
    public void InitSpine() => HideAllBtns();

    public override void HideAllBtns()
    {
        base.HideAllBtns();
        fire?.Kill();
        btnPassFireSpine.Object.SetActive(false);
    }

    public override void Open(object?[] datas)
    {
        btnPassFireSpine.Object.SetActive(false);
        showHu = showGuohu = false;
        base.Open(datas);
    }

    protected override void OfferMingPai()
    {
        if (btnCancel.Object.ActiveSelf || ServerPlays)
            return;
        CheckMingPai();
        FixBtnPosition();
    }

    protected override void ShowOffers(MapField<int, bool> offers)
    {
        showHu = HoldsWin(offers);
        showGuohu = showHu && CanPassForDouble();
        if (CanPass(offers))
            btnPass.Show(showGuohu ? "guo2" : "guo");
        if (showGuohu && App.LocalStorage.GetBool(LocalStorageKey.EffectEnable))
            LightFire();
        ShowButtons(offers, inUnits: IsCoinMatch);
        if (pickupAction)
            CheckMingPai();
    }

    /// <summary>A player who has already won may pass only on melds, and in the unlimited games not when a win is offered too.</summary>
    bool CanPass(MapField<int, bool> offers)
    {
        if (MustWin(offers))
            return false;
        if (!GameUtils.IsAreaScMj() || OwnHand?.GetScmjAb() is not { hasHuPai: true })
            return true;
        var melds = offers.Keys.Any(code =>
            (ActionType)code is ActionType.Chii or ActionType.Pon or ActionType.MinKong or ActionType.AnKong or ActionType.KaKong
        );
        return melds && !(GameUtils.IsCrazyMj() && showHu);
    }

    /// <summary>In one game, passing a win multiplies the next one, a limited number of times.</summary>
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

    /// <summary>Lays the buttons out from the right; a win leaves room for its preview.</summary>
    protected override void FixBtnPosition()
    {
        var x = FirstX;
        Transform? right = null;
        for (var i = btnsGroup.ChildCount - 1; i >= 0; i--)
        {
            var button = btnsGroup.Child(i);
            if (!button.Object.ActiveSelf)
                continue;
            if (right == null && button != btnPass.Transform && button != btnCancel.Transform)
                x -= Inset;
            if (right == btnPass.Transform && IsWin(button))
                x -= BesideWin;
            right = button;
            App.DisplayUtils.SetLocalPosX(button, x);
            x -= offX;
            if (button == btnTumo.Transform && grp0.Object.ActiveSelf || button == btnRon.Transform && grp1.Object.ActiveSelf)
                x -= PreviewRoom;
        }
    }

    /// <summary>An open hand is offered in coin matches, where the discard that follows passes all other offers too: nothing is sent.</summary>
    void OnBtnPassClicked()
    {
        if (!btnMingPai.Object.ActiveSelf && !btnCancelMingpai.Object.ActiveSelf)
        {
            Pass();
            if (showHu && !showGuohu && Model?.homeInfo?.Category == (int)GameType.TYPE_GUOHU100)
                GameUtils.ToastTips("过胡加倍次数已达到最大!", 2);
        }
        Close([]);
    }
}
