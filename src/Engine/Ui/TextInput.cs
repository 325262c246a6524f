/*
 * Edits a string held with two indexes, the caret and the anchor, whose span is the selection. One
 * field at a time holds the focus in the shared FlatWorld: Focus takes it from the previous holder
 * and EndEditing gives it up. While focused, typed text goes through Insert, which filters it, and
 * keys go through Strike, which ends mostly in Move or Replace. State changes finish in Show,
 * which hands text, caret and focus to a child InputLine, created on first use.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using Lumora.Engine.Platform;

namespace Lumora.Engine.Ui;

/// <summary>A text field with Chinese input, selection and clipboard. A press elsewhere ends editing.</summary>
public class TextInput : Responder, ICaptioned
{
    /// <summary>The longest time between two presses that select the whole text, in seconds.</summary>
    const float DoublePressTime = 0.4f;

    string value = "",
        placeholder = "",
        sprite = "field";
    /// <summary>
    /// UTF-16 indexes into the value, from 0 to its length. Equal means no selection; extending a
    /// selection moves only the caret. Code that shortens the value must pull both back into range,
    /// or slicing throws.
    /// </summary>
    int caret,
        anchor;
    bool multiline,
        readOnly;
    /// <summary>
    /// Negative infinity makes the first press infinitely late, so it can't count as the second of
    /// a pair.
    /// </summary>
    float lastPress = float.NegativeInfinity;
    InputKind kind;
    InputLine? line;
    Image? frame;

    public UiEvent<string> OnChanged { get; } = new();
    public UiEvent OnBeginEdit { get; } = new();
    public UiEvent<string> OnEndEdit { get; } = new();

    /// <summary>Raised when Enter is pressed in a single-line field.</summary>
    public UiEvent<string> OnSubmit { get; } = new();

    /// <summary>
    /// Null becomes "", and an equal value raises no event. MaxLength and the filter for numbers
    /// are applied in Insert, not here.
    /// </summary>
    public string Value
    {
        get => value;
        set
        {
            value ??= "";
            if (this.value == value)
                return;
            this.value = value;
            // Clamps the caret and drops the selection: with the caret at 5, assigning "abc" puts
            // both indexes at 3.
            caret = anchor = Math.Min(caret, value.Length);
            Show();
            OnChanged.Invoke(value);
        }
    }

    string ICaptioned.Caption
    {
        get => Value;
        set => Value = value;
    }

    /// <summary>Shown while the field is empty.</summary>
    public string Placeholder
    {
        get => placeholder;
        set
        {
            placeholder = value;
            Show();
        }
    }

    /// <summary>Maximum length in visible characters (grapheme clusters); 0 for no limit.</summary>
    public int MaxLength { get; set; }

    public InputKind Kind
    {
        get => kind;
        set
        {
            kind = value;
            Show();
        }
    }

    public bool Multiline
    {
        get => multiline;
        set
        {
            multiline = value;
            Show();
        }
    }

    public bool ReadOnly
    {
        get => readOnly;
        set
        {
            readOnly = value;
            if (value)
                EndEditing();
        }
    }

    public bool Interactable { get; set; } = true;

    /// <summary>
    /// Stored in the InputLine, so even reading it creates that child if there is none yet.
    /// </summary>
    public float FontSize
    {
        get => Line.FontSize;
        set => Line.FontSize = value;
    }

    public Colour Colour
    {
        get => Line.Colour;
        set => Line.Colour = value;
    }

    public Align Align
    {
        get => Line.Align;
        set => Line.Align = value;
    }

    /// <summary>The background sprite; its "-focus" variant is used during editing. Empty for none.</summary>
    public string Sprite
    {
        get => sprite;
        set
        {
            sprite = value;
            Show();
        }
    }

    public bool Focused => World.Focused == this;

    /// <summary>The caret's lower end in UI coordinates, where an input method shows its candidates.</summary>
    public Vector2 CaretFoot => Line.CaretFoot;

    /// <summary>The selected text.</summary>
    public string Selection => value[Math.Min(caret, anchor)..Math.Max(caret, anchor)];

    /// <summary>Starts editing, with the caret at the end.</summary>
    public void Focus()
    {
        if (Focused || readOnly || !Interactable || !Running)
            return;
        // The old field must end before the focus moves: its EndEditing does nothing once it is no
        // longer the focused one, and its OnEndEdit would be lost.
        World.Focused?.EndEditing();
        World.Focused = this;
        CaretToEnd();
        OnBeginEdit.Invoke();
    }

    public void CaretToEnd()
    {
        caret = anchor = value.Length;
        Show();
    }

    public void SelectAll()
    {
        anchor = 0;
        caret = value.Length;
        Show();
    }

    public void EndEditing()
    {
        if (!Focused)
            return;
        // Cleared before Show, which picks the sprite variant by focus, and before the event, so
        // that a listener calling EndEditing again has no effect.
        World.Focused = null;
        anchor = caret;
        Show();
        OnEndEdit.Invoke(value);
    }

    protected override void OnCreate() => Show();

    protected override void OnDisable() => EndEditing();

    protected override void OnFrame() => line?.Blink();

    protected override void Down(PointerEvent e)
    {
        if (readOnly || !Interactable)
            return;
        // Comes before the caret is placed, because gaining focus moves the caret to the end.
        Focus();
        var now = Stage.Clock.Time;
        var twice = now - lastPress < DoublePressTime;
        lastPress = now;
        if (twice)
        {
            SelectAll();
            return;
        }
        caret = anchor = Line.IndexAt(e.Position);
        Show();
    }

    protected override void Drag(PointerEvent e)
    {
        if (!Focused)
            return;
        // The anchor stays where the press put it, so the drag spans a selection.
        caret = Line.IndexAt(e.Position);
        Show();
    }

    internal void TakeKeys(IInput input)
    {
        if (input.Typed.Length > 0)
            Insert(input.Typed);
        // Focus is checked before each key, since Enter, Escape, Tab or a listener may end
        // editing; the remaining keys are then dropped.
        for (var i = 0; i < input.Keys.Count && Focused; i++)
            Strike(input.Keys[i], input.Held(Key.Shift));
    }

    void Strike(Key key, bool select)
    {
        switch (key)
        {
            case Key.Left:
                // Without Shift, a selection collapses to its near edge instead of moving a step:
                // from 2 to 5, Left gives 2 and Right gives 5.
                Move(caret == anchor || select ? Before(caret) : Math.Min(caret, anchor), select);
                break;
            case Key.Right:
                Move(caret == anchor || select ? After(caret) : Math.Max(caret, anchor), select);
                break;
            case Key.Up when multiline:
                Move(Line.IndexBeside(caret, -1), select);
                break;
            case Key.Down when multiline:
                Move(Line.IndexBeside(caret, 1), select);
                break;
            case Key.Home:
                // Searches backwards from the character before the caret. In "ab\ncd" with the
                // caret at 4 it finds the newline at 2 and returns 3; finding none gives -1 + 1 =
                // 0.
                Move(multiline ? value.LastIndexOf('\n', Math.Max(0, caret - 1), caret) + 1 : 0, select);
                break;
            case Key.End:
                Move(multiline && value.IndexOf('\n', caret) is var end and >= 0 ? end : value.Length, select);
                break;
            case Key.Backspace:
                // At the start of the text Before returns 0, so the range is empty and Replace
                // does nothing.
                Replace(caret == anchor ? Before(caret) : anchor, "");
                break;
            case Key.Delete:
                Replace(caret == anchor ? After(caret) : anchor, "");
                break;
            case Key.SelectAll:
                SelectAll();
                break;
            case Key.Copy:
                Copy();
                break;
            case Key.Cut:
                if (Copy())
                    Replace(anchor, "");
                break;
            case Key.Paste:
                // The text arrives through a callback, so Paste checks the focus again.
                Stage.Host.System.ReadClipboard(Paste);
                break;
            case Key.Enter when multiline:
                Insert("\n");
                break;
            case Key.Enter:
                OnSubmit.Invoke(value);
                EndEditing();
                break;
            case Key.Escape:
                EndEditing();
                break;
            case Key.Tab:
                Next(select ? -1 : 1).Focus();
                break;
        }
    }

    /// <summary>The next field in tree order that the pointer could also reach.</summary>
    TextInput Next(int step)
    {
        var fields = Stage.FindComponents<TextInput>();
        // This field is kept whatever its state, so the list is not empty and IndexOf finds it.
        fields.RemoveAll(f => f != this && (f.readOnly || !f.Interactable || World.HitTest(f.Transform.Middle()) != f.Object));
        // Adding the count keeps the remainder from going negative: index 0, step -1 and 3 fields
        // give 2.
        return fields[(fields.IndexOf(this) + step + fields.Count) % fields.Count];
    }

    /// <summary>Copies the selection to the clipboard. Returns false when nothing is selected, and in a password field.</summary>
    bool Copy()
    {
        if (caret == anchor || kind == InputKind.Password)
            return false;
        Stage.Host.System.Clipboard = Selection;
        return true;
    }

    void Paste(string copied)
    {
        if (Focused)
            Insert(copied);
    }

    void Move(int to, bool select)
    {
        caret = to;
        if (!select)
            anchor = to;
        Show();
    }

    void Insert(string typed)
    {
        var fitting = new StringBuilder();
        // Line endings are unified first, so that "\r\n" becomes one space in a single-line field,
        // not two signs.
        foreach (var sign in typed.ReplaceLineEndings("\n").EnumerateRunes())
        {
            if (sign.Value == '\n' && !multiline)
                fitting.Append(' ');
            else if (Rune.IsControl(sign) && sign.Value != '\n')
                continue;
            else if (kind != InputKind.Number || sign.Value is >= '0' and <= '9')
                fitting.Append(sign.ToString());
        }
        var words = fitting.ToString();
        if (MaxLength > 0)
        {
            // The selection is about to be replaced, so it doesn't count: a limit of 10 with 9
            // characters, 3 of them selected, leaves room for 4.
            var room = MaxLength - new StringInfo(value.Remove(Math.Min(caret, anchor), Math.Abs(caret - anchor))).LengthInTextElements;
            var given = new StringInfo(words);
            if (given.LengthInTextElements > room)
                words = room <= 0 ? "" : given.SubstringByTextElements(0, room);
        }
        // When nothing is left to insert, the selection stays instead of being deleted.
        if (words.Length > 0)
            Replace(anchor, words);
    }

    /// <summary>Replaces the text between the caret and another index.</summary>
    void Replace(int other, string words)
    {
        var (from, to) = (Math.Min(caret, other), Math.Max(caret, other));
        if (from == to && words == "")
            return;
        // Writes the field, not the property, so the caret can land after the new words. "hello"
        // with caret 4, other 1 and "a" becomes "hao", caret 2.
        value = value[..from] + words + value[to..];
        caret = anchor = from + words.Length;
        Show();
        OnChanged.Invoke(value);
    }

    int After(int at) => at >= value.Length ? value.Length : at + StringInfo.GetNextTextElementLength(value, at);

    /// <summary>
    /// Walks from the start by whole grapheme clusters and keeps the last boundary before the
    /// index. For "a😀" and index 3 it returns 1, not the middle of the surrogate pair.
    /// </summary>
    int Before(int at)
    {
        var before = 0;
        for (var next = 0; next < at; next = After(next))
            before = next;
        return before;
    }

    FlatWorld World => Stage.Single<FlatWorld>();

    InputLine Line
    {
        get
        {
            if (line != null)
                return line;
            line = new SceneObject("Line", Transform).AddComponent<InputLine>();
            line.Transform.Fill(16, 4, 16, 4);
            return line;
        }
    }

    /// <summary>
    /// Nothing watches the fields, so call this after changing the value, caret, anchor, focus or
    /// look.
    /// </summary>
    void Show()
    {
        if (sprite != "")
        {
            frame ??= Object.GetComponent<Image>() ?? Object.AddComponent<Image>();
            frame.Sprite = sprite;
            frame.Variant = Focused ? "-focus" : "";
        }
        // One dot per UTF-16 unit, not per visible character, so that caret and anchor fit the
        // masked text too.
        var words = kind == InputKind.Password ? new string('●', value.Length) : value;
        Line.Show(words, placeholder, caret, anchor, Focused, multiline);
    }
}
