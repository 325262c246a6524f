namespace Lumora.Client.Framework;

/// <summary>A long row of tabs, of which five fit the view. The selected one slides into it.</summary>
public sealed class TabStrip : BaseBehaviour
{
    const int TabsInView = 5;

    /// <summary>Duration of the slide, in seconds.</summary>
    const float SlideTime = 0.5f;

    public Template tabTemplate = null!;

    readonly List<SScrollerBarRender> tabs = [];
    readonly UiEvent<int> pressed = new();
    Sequence? slide;

    public int Selected { get; private set; }

    /// <summary>The player has selected this tab.</summary>
    public UiEvent<int> OnChanged { get; } = new();

    public TabStrip() => pressed.AddListener(Choose);

    public void SetData(IEnumerable<string> captions)
    {
        App.DisplayUtils.RemoveAllChild(Transform);
        tabs.Clear();
        foreach (var caption in captions)
        {
            var tab = tabTemplate.Instantiate<SScrollerBarRender>(Transform);
            tab.InitWithData(new Dictionary<string, string> { ["des"] = caption, ["index"] = $"{tabs.Count}" }, pressed);
            tabs.Add(tab);
        }
    }

    public void Select(int index)
    {
        Selected = index;
        foreach (var (i, tab) in tabs.Index())
            tab.SetSelect(i == index);
        slide?.Kill();
        var x = Math.Min(0, TabsInView - 1 - index) * (tabs.FirstOrDefault()?.Transform.Width ?? 0);
        AddSequence(slide = Stage.Tweens.Play(Tween.MoveAnchored(Transform, Transform.AnchoredPosition with { X = x }, SlideTime)));
    }

    /// <summary>For the arrows beside the row: after the last tab comes the first.</summary>
    public void Step(int by)
    {
        if (tabs.Count > 0)
            Choose((Selected + by + tabs.Count) % tabs.Count);
    }

    void Choose(int index)
    {
        Select(index);
        OnChanged.Invoke(index);
    }
}
