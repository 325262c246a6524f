using System.Numerics;

namespace Lumora.Engine.Ui;

/// <summary>A button that stays on or off. Styles: "check", "radio", "switch" and "tab".</summary>
public class Toggle : Button
{
    bool on;
    string whenOn = "";
    ToggleGroup? group;

    public Toggle() => Toggles = true;

    public UiEvent<bool> OnChanged { get; } = new();

    public bool IsOn
    {
        get => on;
        set
        {
            if (on == value)
                return;
            on = value;
            Look();
            if (on)
                Group?.SwitchedOn(this);
            OnChanged.Invoke(value);
        }
    }

    /// <summary>The group in which only one toggle is on. Defaults to the nearest group among the ancestors.</summary>
    public ToggleGroup? Group
    {
        get => group ??= Object.GetComponentInParents<ToggleGroup>();
        set => group = value;
    }

    protected override string Variant => on ? whenOn : "";

    protected override void ApplyStyle(string style)
    {
        whenOn = style == "tab" ? "-selected" : "-on";
        Sprite = style;
    }

    protected override string WordsColour =>
        Style != "tab" ? "ink-900"
        : on ? "jade-700"
        : "jade-100";

    protected override string WordsStyle => Style == "tab" ? "button" : "body";

    internal override Vector2 ContentShift => Style == "tab" ? base.ContentShift : Vector2.Zero;

    /// <summary>Puts the caption beside the check mark, which becomes a child image; a press on the caption toggles too.</summary>
    protected override void PlaceWords(Text words)
    {
        if (Style == "tab")
        {
            base.PlaceWords(words);
            return;
        }
        var own = Picture;
        var mark = new SceneObject("Mark", Transform).AddComponent<Image>();
        mark.Transform.SetAsFirst();
        mark.TakesPresses = false;
        mark.Sprite = own.Sprite;
        Picture = mark;
        own.Remove();
        var row = Object.AddComponent<Row>();
        row.Gap = 10;
        row.Pack = Align.Left;
        Object.AddComponent<Fit>();
    }

    protected override void Click(PointerEvent e)
    {
        if (!Interactable)
            return;
        if (!on)
            IsOn = true;
        else if (Group == null)
            IsOn = false;
        base.Click(e);
    }
}
