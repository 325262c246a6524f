using Google.Protobuf.Collections;

namespace Lumora.Client.TableUi;

/// <summary>
/// The classic action panel, for players whom the login's switch does not give the newer one: plain buttons with a looping flash
/// behind them, and no open hand.
/// </summary>
public sealed class ActionSelectViewOld : BaseActionSelectView
{
    const float Pitch = 174;

    /// <summary>Extra room left of some buttons: pass and cancel, a win with the preview of its worth, and a self-drawn win without.</summary>
    const float BesidePass = 30,
        BesidePreview = 114,
        BesideTumo = 20;

    /// <summary>The flashes' sizes.</summary>
    const float WinFlash = 1.35f,
        OtherFlash = 1.31f;

    readonly Dictionary<ActionButton, FrameAnimation> effects = [];

    /// <summary>The login's switch says how many tenths of the players get the newer panel; the id's last digit chooses them.</summary>
    public static bool IsChosen => !(PlayerInfoMgr.Instance.loginData?.sw?.newBattleShow > GameContext.Uid % 10);

    public override void HideAllBtns()
    {
        base.HideAllBtns();
        foreach (var effect in effects.Values)
            effect.Stop();
    }

    protected override void ShowOffers(MapField<int, bool> offers)
    {
        if (!MustWin(offers))
            btnPass.Show();
        ShowButtons(offers, inUnits: false);
    }

    protected override void ShowButton(ActionButton button)
    {
        button.Show();
        var plays = App.LocalStorage.GetBool(LocalStorageKey.EffectEnable);
        if (plays && !effects.ContainsKey(button))
            effects[button] = MakeEffect(button);
        if (!effects.TryGetValue(button, out var effect))
            return;
        effect.Object.SetActive(plays);
        if (plays)
            effect.Play(0, -1);
    }

    FrameAnimation MakeEffect(ActionButton button)
    {
        var wins = button == btnRon || button == btnTumo;
        var made = GameUtils.GetEffect(wins ? "effect_hu_3" : "effect_peng");
        var scale = wins ? WinFlash : OtherFlash;
        made.Transform.SetParent(button.Transform.Child(wins ? 1 : 0)); // a win's first child is its preview
        made.Transform.SetAsFirst();
        made.Transform.LocalScale = new(scale, scale, 1);
        if (button == btnPong)
            made.GetComponent<Image>()!.Colour = Palette.Get("#FFFFFF/70");
        return made.GetComponent<FrameAnimation>()!;
    }

    /// <summary>From the right; the first button stays where the template has it.</summary>
    protected override void FixBtnPosition()
    {
        float? last = null;
        var isBesidePass = btnPass.Object.ActiveSelf;
        for (var i = btnsGroup.ChildCount - 1; i >= 0; i--)
        {
            var button = btnsGroup.Child(i);
            if (!button.Object.ActiveSelf)
                continue;
            if (last is not { } x)
            {
                last = button.LocalPosition.X - (button == btnPass.Transform || button == btnCancel.Transform ? BesidePass : 0);
                continue;
            }
            var place = x - Pitch - (isBesidePass && IsWin(button) ? BesideWin : 0);
            App.DisplayUtils.SetLocalPosX(button, place);
            last = place - RoomAfter(button);
            isBesidePass = false;
        }
    }

    float RoomAfter(Transform button) =>
        button == btnTumo.Transform ? (grp0.Object.ActiveSelf ? BesidePreview : BesideTumo)
        : button == btnRon.Transform && grp1.Object.ActiveSelf ? BesidePreview
        : 0;

    void OnBtnPassClicked()
    {
        Close([]);
        Pass();
    }
}
