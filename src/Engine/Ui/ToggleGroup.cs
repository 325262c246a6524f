namespace Lumora.Engine.Ui;

/// <summary>Keeps one of the toggles below it on.</summary>
public class ToggleGroup : Component
{
    int selected = -1;

    /// <summary>The number of the toggle that was switched on, in their order.</summary>
    public UiEvent<int> OnChanged { get; } = new();

    /// <summary>A second press may switch the last one off.</summary>
    public bool AllowNone { get; set; }

    /// <summary>Which toggle is on, or -1.</summary>
    public int Selected
    {
        get => Toggles.FindIndex(static t => t.IsOn);
        set
        {
            var toggles = Toggles;
            if (value >= 0 && value < toggles.Count)
                toggles[value].IsOn = true;
            else
                foreach (var toggle in toggles)
                    toggle.IsOn = false;
        }
    }

    public List<Toggle> Toggles
    {
        get
        {
            var all = Object.GetComponentsInChildren<Toggle>(inactive: true);
            all.RemoveAll(t => t.Group != this);
            return all;
        }
    }

    internal void SwitchedOn(Toggle now)
    {
        var toggles = Toggles;
        foreach (var other in toggles)
            if (other != now)
                other.IsOn = false;
        var index = toggles.IndexOf(now);
        if (index == selected)
            return;
        selected = index;
        OnChanged.Invoke(index);
    }
}
