/*
 * Registers a show and a hide function under their ids and opens or closes the hint window through
 * the window manager. A hint with a positive duration also starts a routine that closes it later.
 */
using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>Shows and hides the one-line hint over the lobby or the table.</summary>
public sealed class PopUpController : BaseController
{
    /// <summary>Waits until the hint's time is over.</summary>
    Routine? hintCor;

    public override void Init()
    {
        base.Init();
        RegisterFunc(PopUpConst.HINT_SHOW, OnHintShow);
        RegisterFunc(PopUpConst.HINT_HIDE, OnHintHide);
    }

    object? OnHintShow(object?[] data)
    {
        // Anything but exactly one PopUpStruct is ignored and leaves a present hint alone.
        if (data is not [PopUpStruct hint])
            return null;
        if (hintCor != null)
        {
            // A timer left running would close the new hint early: 2 seconds into a wait of 3, it
            // would vanish after 1.
            StopRoutine(hintCor);
            hintCor = null;
            OnHintHide([]);
        }
        App.WindowManager.Open(WindowConst.Hint, hint.text, hint.isGameTips);
        if (hint.duration > 0)
            hintCor = StartRoutine(DoHintHide(hint.duration));
        return null;
    }

    object? OnHintHide(object?[] value)
    {
        App.WindowManager.Close(WindowConst.Hint);
        return null;
    }

    IEnumerator DoHintHide(float time)
    {
        yield return Wait.Seconds(time);
        OnHintHide([]);
        hintCor = null;
    }
}
