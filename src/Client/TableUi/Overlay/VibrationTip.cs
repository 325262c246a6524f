namespace Lumora.Client.TableUi;

/// <summary>Tells once, after the first win, that the vibration on a win can be switched off.</summary>
public sealed class VibrationTip : OverlayElement
{
    const float TipTime = 5;

    public override void Open()
    {
        if (GameUtils.GetLocalStorage("HuEffect") != "1" || GameUtils.GetLocalStorage("HuEffectTip") != "")
            return;
        Announce(Object, TipTime, seen: () => GameUtils.SetLocalStorage("HuEffectTip", "1"));
    }
}
