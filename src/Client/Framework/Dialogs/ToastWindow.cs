using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>A short message that closes by itself. A new message restarts the countdown.</summary>
public sealed class ToastWindow : BaseWindow
{
    /// <summary>How far the toast moves down to clear the title of an open window.</summary>
    const float BelowTitle = 160;

    /// <summary>The network toast stands lower, since it can show at the same time as another.</summary>
    const float BelowOther = 64;

    /// <summary>A sorting order above that of any window.</summary>
    const int OverAll = 200;

    public Text tipsText = null!;
    public Canvas canvas = null!;
    public Transform plate = null!;

    /// <summary>It came while the scene was changing, so the next one shows it again.</summary>
    public bool IsForNextScene { get; private set; }

    float timeToClose;
    Vector2 home;

    public override void InitUI()
    {
        base.InitUI();
        home = plate.AnchoredPosition;
        if (Object.Name == WindowConst.NetToastWindow)
            home.Y -= BelowOther;
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        (canvas.OverrideSorting, canvas.SortingLayer, canvas.SortingOrder) = (true, WindowSorting.TopLayer, OverAll);
        if (!Args(data).Require(0, out ToastData? record))
            return;
        var overWindow = Stage.FindComponents<BaseWindow>().Exists(window => window.Transform.Find("MaskBg") != null);
        plate.AnchoredPosition = home - new Vector2(0, overWindow ? BelowTitle : 0);
        tipsText.Value = record.tips;
        timeToClose = record.time;
        IsForNextScene = App.SceneController.IsChanging;
    }

    public override void OnCloseBkg() { }

    protected override void OnFrame()
    {
        if (IsForNextScene && App.SceneController.IsChanging)
            return;
        timeToClose -= Stage.Clock.DeltaTime;
        if (timeToClose <= 0)
            App.WindowManager.CloseWindow(this);
    }
}
