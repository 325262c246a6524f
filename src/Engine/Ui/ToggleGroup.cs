namespace Lumora.Engine.Ui;

/// <summary>Makes the toggles among its descendants mutually exclusive.</summary>
public class ToggleGroup : Component
{
    int selected = -1;

    /// <summary>Raised with the index of the toggle that was switched on.</summary>
    public UiEvent<int> OnChanged { get; } = new();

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
