/*
 * Keeps a list of strings and the index of the chosen one, which the button shows as its caption.
 * Setting the options closes an open list and selects the first entry, if there is one. A click
 * builds a temporary object tree under the topmost ancestor: a blocker, a background and a
 * scrolling column of rows. A row's click sets the selection, which raises the change event, and
 * then destroys that tree.
 */
using System.Numerics;

namespace Lumora.Engine.Ui;

/// <summary>A drop-down list. It opens below the button, or above it near the screen's bottom edge.</summary>
public class DropDown : Button
{
    const float RowHeight = 44,
        MostRows = 6;

    /// <summary>What stays free round the rows in the list, and between the list and the button.</summary>
    const float Padding = 8,
        Distance = 8;

    List<string> options = [];
    int selected = -1;
    SceneObject? open;

    public UiEvent<int> OnChanged { get; } = new();

    /// <summary>The options, separated by "|"; game code may set <see cref="Options"/> instead.</summary>
    public string Items
    {
        get => string.Join('|', options);
        set => Options = [.. value.Split('|', StringSplitOptions.RemoveEmptyEntries)];
    }

    public IReadOnlyList<string> Options
    {
        get => options;
        set
        {
            // The rows of an open list hold indexes into the old options, so it must go before
            // they are replaced.
            Close();
            options = [.. value];
            // Resets the field without an event, so that assigning 0 below counts as a change and
            // raises OnChanged even if 0 was selected before.
            selected = -1;
            if (Style == "")
                Style = "dropdown";
            Selected = options.Count > 0 ? 0 : -1;
        }
    }

    public int Selected
    {
        get => selected;
        set
        {
            // An index past the end is ignored, and the present value raises no event; a negative
            // index clears the caption.
            if (selected == value || value >= options.Count)
                return;
            selected = value;
            Caption = value < 0 ? "" : options[value];
            OnChanged.Invoke(value);
        }
    }

    public bool IsOpen => open.IsAlive();

    public void Close()
    {
        open?.Destroy();
        open = null;
    }

    protected override void ApplyStyle(string style) => Sprite = style;

    protected override string WordsColour => "ink-900";

    protected override string WordsStyle => "body";

    protected override void PlaceWords(Text words)
    {
        words.Align = Align.Left;
        words.Transform.Fill(16, 0, 56, 0);
    }

    // The caption has a fixed position beside the arrow.
    internal override Vector2 ContentShift => Vector2.Zero;

    /// <summary>
    /// The list hangs under the root, not under this object, so disabling the button would not take
    /// it away.
    /// </summary>
    protected override void OnDisable() => Close();

    protected override void Click(PointerEvent e)
    {
        base.Click(e);
        if (!Interactable || options.Count == 0)
            return;
        if (IsOpen)
            Close();
        else
            Open();
    }

    void Open()
    {
        // The list opens above everything, with a full-screen blocker that closes it on a press elsewhere.
        var root = Transform;
        while (root.Parent != null)
            root = root.Parent;
        open = new SceneObject("Options", root);
        var canvas = open.AddComponent<Canvas>();
        canvas.OverrideSorting = true;
        canvas.SortingLayer = "UI";
        canvas.SortingOrder = 1000;
        open.Transform.Fill();
        open.AddComponent<Button>().OnClick.AddListener(Close);
        AddRows(AddList(open.Transform));
    }

    /// <summary>Adds the list's background, in its place below or above the button.</summary>
    Transform AddList(Transform parent)
    {
        var rows = MathF.Min(options.Count, MostRows);
        var list = new SceneObject("List", parent).AddComponent<Image>();
        var t = list.Transform;
        // Three options give 3 * 44 + 16 = 148; ten are capped at six rows, 280, and the rest are
        // reached by scrolling.
        t.SizeDelta = new(Transform.Width, rows * RowHeight + 2 * Padding);
        list.Sprite = "dropdown-list";
        var below = Transform.ToWorld(new(Transform.Corner.X + Transform.Width / 2, Transform.Corner.Y, 0));
        var y = below.Y - Distance - t.Height / 2;
        // With a screen 720 high the edge is at -360. A six-row list under a button whose bottom
        // is at -200 would reach down to -488, so it moves above.
        if (y - t.Height / 2 < -Stage.Single<FlatWorld>().Size.Y / 2)
            y = below.Y + Transform.Height + Distance + t.Height / 2;
        t.Position = new(below.X, y, 0);
        return t;
    }

    void AddRows(Transform list)
    {
        var view = new SceneObject("View", list).AddComponent<ScrollView>();
        view.Transform.Fill(Padding, Padding, Padding, Padding);
        var column = view.Content.Object.AddComponent<Column>();
        column.Gap = 0;
        column.Stretch = true;
        view.Content.Object.AddComponent<Fit>().Width = false;
        for (var i = 0; i < options.Count; i++)
        {
            // Each lambda needs its own copy; the loop variable is shared and would equal
            // options.Count by the time a row is clicked.
            var index = i;
            var row = new SceneObject(options[i], view.Content).AddComponent<Button>();
            row.Transform.SizeDelta = new(list.Width - 2 * Padding, RowHeight);
            if (i == selected)
                row.Sprite = "row-own";
            row.Caption = options[i];
            var words = row.Words!;
            words.Style = "body";
            words.Align = Align.Left;
            words.Colour = Palette.Get("ink-900");
            words.Transform.Fill(24, 0, 8, 0);
            row.OnClick.AddListener(() =>
            {
                Selected = index;
                Close();
            });
        }
    }
}
