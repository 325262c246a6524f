using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>A short message that closes by itself. A new message restarts the countdown.</summary>
public sealed class ToastWindow : BaseWindow
{
    /// <summary>How far the toast moves down to clear the title of an open window, or up to leave the rewards in view.</summary>
    const float BelowTitle = 160,
        AboveRewards = 54;

    const float GlideTime = 0.15f;

    /// <summary>The network toast stands lower, since it can show at the same time as another.</summary>
    const float BelowOther = 64;

    /// <summary>A sorting order above that of any window.</summary>
    const int OverAll = 200;

    public Text tipsText = null!;
    public Canvas canvas = null!;
    public Transform plate = null!;

    /// <summary>It came while the scene was changing, so the next one shows it again.</summary>
    public bool IsForNextScene { get; private set; }

    /// <summary>What has to be read comes back when a text that has taken its place has gone.</summary>
    ToastData? shown,
        interrupted;
    float timeToClose;
    Vector2 home;

    /// <summary>The open window for which the toast has made room.</summary>
    BaseWindow? avoided;
    int openings;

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
        if (shown?.onRead != null && record.onRead == null)
            interrupted = shown;
        Say(record);
    }

    void Say(ToastData record)
    {
        ClearSequences();
        plate.AnchoredPosition = FindPlace();
        tipsText.Value = record.tips;
        (shown, timeToClose) = (record, record.time);
        IsForNextScene = App.SceneController.IsChanging;
    }

    public override void OnCloseBkg() { }

    Vector2 FindPlace()
    {
        openings = App.WindowManager.Openings;
        avoided = Stage.FindComponents<BaseWindow>().Find(window => !window.IsClosing && window.Transform.Find("MaskBg") != null);
        var shift =
            avoided == null ? 0
            : App.WindowManager.IsShow(WindowConst.ClaimReward) ? AboveRewards
            : -BelowTitle;
        return home + new Vector2(0, shift);
    }

    protected override void OnFrame()
    {
        if (openings != App.WindowManager.Openings || avoided != null && (!avoided.IsAlive() || avoided.IsClosing))
            AddSequence(Stage.Tweens.Play(Tween.MoveAnchored(plate, FindPlace(), GlideTime)));
        if (IsForNextScene && App.SceneController.IsChanging || Stage.Host.System.Minimised)
            return;
        timeToClose -= Stage.Clock.DeltaTime;
        if (timeToClose > 0)
            return;
        var read = shown?.onRead;
        shown = null;
        if (interrupted is { } next)
            Say(next);
        else
            App.WindowManager.CloseWindow(this);
        interrupted = null;
        read?.Invoke();
    }
}
