namespace Lumora.Engine;

/// <summary>An XML element with its parts, styles, repeats and parameters expanded; the compiler's input.</summary>
sealed class TemplateElement(string kind, TemplateLine at)
{
    public string Kind { get; private set; } = kind;
    public TemplateLine At { get; private set; } = at;
    public Dictionary<string, TemplateSetting> Settings { get; } = new(StringComparer.OrdinalIgnoreCase);
    public string? Text { get; set; }
    public List<TemplateElement> Children { get; } = [];

    /// <summary>An unnamed child created by a style: the element's first own child of that kind replaces it and inherits its settings.</summary>
    public bool Yields { get; set; }

    public string? this[string setting] => Settings.TryGetValue(setting, out var found) ? found.Value : null;

    /// <summary>Applies an element's own settings and children over those from its style or part; its own win.</summary>
    public void Overlay(TemplateElement above)
    {
        if (above.Kind != "Object")
            Kind = above.Kind;
        At = above.At;
        Text = above.Text ?? Text;
        foreach (var (name, setting) in above.Settings)
            Settings[name] =
                name == "class" && this["class"] is { } classes ? setting with { Value = $"{classes} {setting.Value}" } : setting;
        var slot = Slot();
        foreach (var child in above.Children)
        {
            var name = child["name"];
            var known = Children.Find(c => name != null && c["name"] == name) ?? Children.Find(c => c.Yields && c.Kind == child.Kind);
            if (known == null)
            {
                slot.Add(child);
                continue;
            }
            known.Yields = false;
            known.Overlay(child);
        }
    }

    /// <summary>Where further children go: into the element marked slot="true", or here.</summary>
    List<TemplateElement> Slot()
    {
        foreach (var child in Children)
        {
            if (child["slot"] == "true")
                return child.Slot();
            var deeper = child.Slot();
            if (deeper != child.Children)
                return deeper;
        }
        return Children;
    }
}
