namespace Lumora.Client.Framework;

/// <summary>Says something and goes. Another text starts the time anew.</summary>
public sealed class ToastWindow : BaseWindow
{
    public Text tipsText = null!;
    public Canvas canvas = null!;
    public Transform plate = null!;

    float timeToClose;

    public override void InitUI()
    {
        base.InitUI();
        // The network's own toast may stand beside another.
        if (Object.Name == WindowConst.NetToastWindow)
            plate.AnchoredPosition -= new System.Numerics.Vector2(0, 64);
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        (canvas.OverrideSorting, canvas.SortingLayer, canvas.SortingOrder) = (true, "UI", 200);
        if (!Args(data).Require(0, out ToastData? record))
            return;
        tipsText.Value = record.tips;
        timeToClose = record.time;
    }

    public override void OnCloseBkg() { }

    protected override void OnFrame()
    {
        timeToClose -= Stage.Clock.DeltaTime;
        if (timeToClose <= 0)
            App.WindowManager.CloseWindow(this);
    }
}
