/*
 * Adds the background tap to TipsWindow: Show takes the permission from each record, and OnClickBg
 * runs that record's callback before closing.
 */
namespace Lumora.Client.Framework;

/// <summary>The tips dialog that a tap on the background may close.</summary>
public sealed class NewTipsWindow : TipsWindow
{
    protected override string SureCaption => "确  定";
    protected override string CancelCaption => "取  消";

    public void OnClickBg()
    {
        if (!ClickBgClose || data is not { } asked)
            return;
        asked.clickBgFunc?.Invoke();
        // The callback may have put another question into this window, which must then stay open.
        if (data == asked)
            App.WindowManager.CloseWindow(this);
        App.AudioManager.PlaySound(AudioPath.WinCloseNew);
    }

    protected override void Show(TipsData record)
    {
        base.Show(record);
        ClickBgClose = record.clickBgClose;
    }
}
