using System.Numerics;
using Lumora.Engine.Art;

namespace Lumora.Engine.Ui;

/// <summary>
/// A push button. Setting a style creates its background image and a caption in the matching colour.
/// The background switches to the sprite's "-pressed" and "-disabled" variants where they exist.
/// </summary>
public class Button : Responder, ICaptioned
{
    /// <summary>An icon's size: this part of the button's height, up to the largest.</summary>
    const float IconShare = 0.6f,
        LargestIcon = 32;

    /// <summary>What stays free on each side of a caption, at least.</summary>
    const float LeastMargin = 8;

    /// <summary>The font size down to which a long caption shrinks.</summary>
    const float SmallestCaption = 14;

    bool interactable = true,
        commits,
        hovered,
        pressed,
        dressed;
    string style = "",
        icon = "";
    Image? picture;

    /// <summary>Raised when the pointer is pressed and released on the button.</summary>
    public UiEvent OnClick { get; } = new();

    /// <summary>Raised when the pointer goes down on the button.</summary>
    public UiEvent OnPress { get; } = new();

    /// <summary>When false, the button looks disabled and ignores the pointer.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value)
                return;
            interactable = value;
            Look();
        }
    }

    /// <summary>
    /// Whether one click opens something and the next closes it, or gets a refusal that covers the first one's answer. A double click then
    /// counts as one.
    /// </summary>
    public bool Toggles { get; set; }

    /// <summary>
    /// Whether a click cannot be taken back: it pays, buys or gives something up. It then counts only from a player who could read what he
    /// presses, see <see cref="Pointers.IsStray"/>. A button in the style "danger" always does.
    /// </summary>
    public bool Commits
    {
        get => commits || style == "danger";
        set => commits = value;
    }

    /// <summary>When it last appeared, by the stage's clock.</summary>
    internal float ShownAt { get; private set; }

    /// <summary>"primary", "secondary", "quiet" or "danger"; "close", "back", "help" or "round"; or any sprite's name after "button-".</summary>
    public string Style
    {
        get => style;
        set
        {
            style = value;
            ApplyStyle(value);
        }
    }

    /// <summary>The background sprite in the normal state. Adds an Image component if there is none.</summary>
    public string Sprite
    {
        get => picture?.Sprite ?? "";
        set
        {
            Picture.Sprite = value;
            Look();
        }
    }

    /// <summary>The text on the button.</summary>
    public string Caption
    {
        get => Words?.Value ?? "";
        set
        {
            if (Words is not { } words)
            {
                if (string.IsNullOrEmpty(value))
                    return;
                words = new SceneObject("Text", Transform).AddComponent<Text>();
                words.Style = WordsStyle;
                PlaceWords(words);
            }
            words.Value = value;
            Look();
        }
    }

    /// <summary>Name of an icon to show, coloured by the style unless the name gives colours ("settings", "settings@dark").</summary>
    public string Icon
    {
        get => icon;
        set
        {
            icon = value;
            var at = Transform.Find("Icon")?.Object ?? new SceneObject("Icon", Transform);
            var image = at.GetComponent<Image>() ?? at.AddComponent<Image>();
            image.TakesPresses = false;
            image.Sprite = IconSprite(value);
            var side = MathF.Min(LargestIcon, Transform.Height * IconShare);
            if (side > 0)
                at.Transform.SizeDelta = new(side, side);
        }
    }

    public bool Pressed => pressed;

    /// <summary>The caption's Text component, created by the button or supplied by a template.</summary>
    public Text? Words
    {
        get
        {
            for (var i = 0; i < Transform.ChildCount; i++)
                if (Transform.Child(i).Object.GetComponent<Text>() is { } text)
                    return text;
            return null;
        }
    }

    /// <summary>
    /// Offset of the button's children. On a styled button they are centred on the raised face, and move down with it when pressed.
    /// With any other sprite they keep their position, and move only if the sprite has a "-pressed" variant.
    /// </summary>
    internal virtual Vector2 ContentShift
    {
        get
        {
            if (picture is not { Texture: null, Found: { } sprite })
                return Vector2.Zero;
            if (style != "")
                return new(0, Middle(sprite));
            return new(0, picture.Variant == "" ? 0 : Middle(sprite) - Middle(World.Art.Get(picture.Sprite)));

            static float Middle(Sprite sprite) => (sprite.Inside.Bottom - sprite.Inside.Top) / 2;
        }
    }

    /// <summary>The background image.</summary>
    protected Image Picture
    {
        get => picture ??= Object.GetComponent<Image>() ?? Object.AddComponent<Image>();
        set => picture = value;
    }

    protected override void OnEnable()
    {
        picture ??= Object.GetComponent<Image>();
        // Text normally ignores presses, but here the text is the button.
        if (picture == null && Object.GetComponent<Text>() is { } words)
            words.TakesPresses = true;
        ShownAt = Stage.Clock.Time;
        hovered = false;
        pressed = false;
        Look();
    }

    protected override void OnStart()
    {
        dressed = false;
        Look();
    }

    protected override void Enter(PointerEvent e)
    {
        hovered = true;
        Look();
    }

    protected override void Exit(PointerEvent e)
    {
        hovered = false;
        Look();
    }

    protected override void Down(PointerEvent e)
    {
        if (!interactable)
            return;
        pressed = true;
        Look();
        World.ButtonPressed.Invoke(this);
        OnPress.Invoke();
    }

    protected override void Up(PointerEvent e)
    {
        pressed = false;
        Look();
    }

    protected override void Click(PointerEvent e)
    {
        if (interactable)
            OnClick.Invoke();
    }

    protected virtual void ApplyStyle(string style) => Sprite = "button-" + style;

    /// <summary>Positions a newly created caption inside the button; long captions shrink.</summary>
    protected virtual void PlaceWords(Text words)
    {
        var inside = picture?.Found?.Inside ?? default;
        var (left, right) = (MathF.Max(LeastMargin, inside.Left), MathF.Max(LeastMargin, inside.Right));
        if (style == "")
            words.Transform.Fill(left, inside.Bottom, right, inside.Top);
        else
            words.Transform.Fill(left, 0, right, 0);
        words.MinSize = SmallestCaption;
    }

    string IconSprite(string name)
    {
        if (name.Contains('/'))
            return name;
        if (name.Contains('@'))
            return $"icon/{name}";
        return style switch
        {
            "quiet" => $"icon/{name}@dark",
            "primary" => $"icon/{name}@wood",
            _ => $"icon/{name}@light",
        };
    }

    protected virtual string WordsStyle => "button";

    /// <summary>Palette name of the caption's colour.</summary>
    protected virtual string WordsColour =>
        style switch
        {
            "primary" => "wood-700",
            "quiet" => "ink-900",
            _ when style.EndsWith("-disabled", StringComparison.Ordinal) => "ink-600",
            _ => "ivory-50",
        };

    /// <summary>The background's <see cref="Image.Variant"/> while the pointer leaves it alone.</summary>
    protected virtual string Variant => "";

    /// <summary>Updates the appearance to match the current state.</summary>
    protected void Look()
    {
        if (picture == null)
            return;
        var state =
            !interactable ? "-disabled"
            : pressed ? "-pressed"
            : "";
        var hasOwnPicture = picture.Sprite == "" || state == "" || World.Art.Has(picture.Sprite + Variant + state);
        picture.Variant = hasOwnPicture ? Variant + state : Variant;
        if (state != "" && hasOwnPicture)
            picture.Feedback = PointerFeedback.None;
        else
            picture.Feedback =
                !interactable ? PointerFeedback.Disabled
                : pressed ? PointerFeedback.Pressed
                : hovered ? PointerFeedback.Hovered
                : PointerFeedback.None;
        if (style != "" && Words is { } words)
            Dress(words);
        Stage.MarkChanged();
    }

    FlatWorld World => Stage.Single<FlatWorld>();

    void Dress(Text words)
    {
        // A template's caption keeps the style or size that it was given there.
        if (!dressed && words.Style == "" && words.FontSize == Text.FirstSize)
            words.Style = WordsStyle;
        dressed = true;
        var tokens = World.Art.Tokens;
        words.Colour = tokens.Colour(interactable ? WordsColour : "ink-600");
    }
}
