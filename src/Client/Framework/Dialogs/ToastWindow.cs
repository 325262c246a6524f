namespace Lumora.Client.Framework;

/// <summary>Says something and goes. Another text starts the time anew.</summary>
public sealed class ToastWindow : BaseWindow
{
    public Text tipsText = null!;
    public Canvas canvas = null!;

    float timeToClose;

    public override void Open(object?[] data)
    {
        base.Open(data);
        (canvas.OverrideSorting, canvas.SortingLayer, canvas.SortingOrder) = (true, "UI", 200);
        if (data is not [ToastData record]) return;
        tipsText.Value = record.tips;
        timeToClose = record.time;
    }

    public override void OnCloseBkg() { }

    protected override void OnFrame()
    {
        timeToClose -= Stage.Clock.DeltaTime;
        if (timeToClose <= 0) App.WindowManager.CloseWindow(this);
    }
}
