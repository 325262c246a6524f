using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>
/// Base of every window. Its template has the panel "Group" and, where the world behind is dimmed, the image "MaskBg".
/// The manager calls, once: <see cref="AppearAction"/>, <see cref="InitUI"/>; at each opening: <see cref="Open"/>;
/// at the end: <see cref="Close"/> and <see cref="CloseAction"/>.
/// </summary>
public partial class BaseWindow : BaseBehaviour
{
    /// <summary>Duration of the open and close animations, in seconds.</summary>
    public const float AnimationTime = 0.2f;

    [CalledByPatches]
    public WindowActionType windowActionType;

    // ---- how the window behaves, written at the root of its template ----

    /// <summary>What becomes of the other windows when it opens, and of it when they do.</summary>
    public WindowType windowType;

    public WindowLayer windowLayer;

    /// <summary>A higher number is stacked higher in the layer; a window without one goes on top.</summary>
    public int showPriority;

    /// <summary>The panel slides in and out; others only fade, and can be used at once.</summary>
    public bool m_animation;

    /// <summary>It fills the screen, and the player goes back from it. It fades as a whole, over the scenery or the table.</summary>
    public bool coversScreen;

    /// <summary>It shows by itself and leaves the player where he is.</summary>
    public bool isNotice;

    /// <summary>It tells the player how a round has ended. Until one of these has opened, he stays at the table.</summary>
    public bool showsResult;

    /// <summary>While it is open, the masks of the other windows stay as they are.</summary>
    public bool keepsMasks;

    /// <summary>A tap on the mask closes the window.</summary>
    public bool ClickBgClose = true;

    /// <summary>Keeps the mask's colour as the template has it.</summary>
    public bool m_useInspectorMaskBgColor;

    [SetByCode]
    public Image? maskBg;

    /// <summary>The panel slides, and the window cannot be used.</summary>
    protected bool isAnimating;

    bool maskClickBound;

    /// <summary>Whether the window is among <see cref="CurDisplayWindowCount"/>, and since which scene.</summary>
    bool counted;
    int generation;

    /// <summary>Number of open windows in this scene; some features delay their animations until it is zero.</summary>
    public static int CurDisplayWindowCount
    {
        get => Stage.Current.Single<Counter>().Value;
        set
        {
            var counter = Stage.Current.Single<Counter>();
            counter.Value = value;
            if (value == 0)
                counter.Generation++;
        }
    }

    /// <summary>The close animation is running; the key can already be opened again.</summary>
    internal bool IsClosing { get; set; }

    // ---- what the manager calls ----

    /// <summary>One-time setup, called before the first <see cref="Open"/>.</summary>
    public virtual void InitUI()
    {
        if (m_useInspectorMaskBgColor || MaskImage is not { } mask)
            return;
        maskBg = mask;
        // The table stays easier to see than the lobby: play goes on there.
        mask.Alpha = App.SceneController.GetCurSceneKey() == SceneConst.Game ? 0.6f : 0.8f;
    }

    /// <summary>Shows the given arguments. Also called when the window is already open.</summary>
    public virtual void Open(object?[] data)
    {
        Count();
        if (MaskImage is not { } mask)
            return;
        HoldMask(mask);
        if (maskClickBound)
            return;
        maskClickBound = true;
        mask.TakesPresses = true;
        var trigger = mask.Object.GetComponent<EventTrigger>() ?? mask.Object.AddComponent<EventTrigger>();
        trigger.Dismisses = true;
        trigger.Add(PointerKind.Click, _ => OnCloseBkg());
    }

    /// <summary>Unpacks the arguments of <see cref="Open"/> and logs wrong ones.</summary>
    protected WindowArgs Args(object?[] data) => new(Object.Name, data);

    /// <summary>From here on the window hears no events, though it stays until its animation ends.</summary>
    public virtual void Close(object?[] data)
    {
        App.MessageCenter.RemoveListenerByTarget(this);
        Uncount();
        var appearing = isAnimating;
        Clear();
        isAnimating = appearing; // a window that is still appearing goes at once
        FeatureHooks.Current.RaiseWindowClosed();
    }

    /// <summary>Ends the running animations.</summary>
    public virtual void Clear() => ClearSequences();

    // ---- the mask ----

    /// <summary>Shows the mask; false for a window without one.</summary>
    public bool CheckShowMaskBg()
    {
        maskBg?.Object.SetActive(true);
        return maskBg != null;
    }

    public void HideMaskBg() => maskBg?.Object.SetActive(false);

    /// <summary>Whether a window with a mask lies below this one, which then keeps the world dim.</summary>
    public bool CheckHasOtherWindow()
    {
        if (Transform.Parent is not { } layer)
            return false;
        for (var i = Transform.SiblingIndex - 1; i >= 0; i--)
            if (layer.Child(i).Object is { ActiveSelf: true } below && below.GetComponent<BaseWindow>() is { maskBg: not null })
                return true;
        return false;
    }

    // ---- position ----

    public void SetParent(Transform parent, Vector3 position)
    {
        Transform.SetParent(parent);
        SetLocalPosition(position);
    }

    public void SetLocalPosition(Vector3 position) => Transform.AnchoredPosition = new(position.X, position.Y);

    protected override void OnDestroy()
    {
        Uncount();
        base.OnDestroy();
    }

    /// <summary>Fades the window as a whole, and lets presses through while it vanishes.</summary>
    protected CanvasGroup Sheet => GroupOf(Object);

    Image? MaskImage => Transform.Find("MaskBg")?.Object.GetComponent<Image>();

    static CanvasGroup GroupOf(SceneObject part) => part.GetComponent<CanvasGroup>() ?? part.AddComponent<CanvasGroup>();

    // A window is counted once even if reopened, and not at all in a later scene.
    void Count()
    {
        if (counted)
            return;
        var counter = Stage.Single<Counter>();
        (counted, generation) = (true, counter.Generation);
        counter.Value++;
    }

    void Uncount()
    {
        if (!counted)
            return;
        counted = false;
        var counter = Stage.Single<Counter>();
        if (generation == counter.Generation)
            counter.Value--;
    }

    sealed class Counter
    {
        public int Value,
            Generation;
    }
}
