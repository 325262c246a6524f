/*
 * Turns pointer presses and drags into a number between two ends and shows it through a Progress
 * on the same object. Pointer input goes through Follow to the Value setter, which limits, stores,
 * redraws and then notifies.
 */
namespace Lumora.Engine.Ui;

/// <summary>A slider: drag the knob or press the bar to set a value.</summary>
public class Slider : Responder
{
    float min,
        max = 1,
        value;
    bool whole;
    Progress? bar;

    public UiEvent<float> OnChanged { get; } = new();

    public bool Interactable { get; set; } = true;
    public float Min
    {
        get => min;
        set
        {
            min = value;
            Show();
        }
    }
    public float Max
    {
        get => max;
        set
        {
            max = value;
            Show();
        }
    }

    /// <summary>Rounds the value to whole numbers.</summary>
    public bool WholeNumbers
    {
        get => whole;
        set
        {
            whole = value;
            // Passing the current value through the setter rounds it at once, and notifies if that
            // changes it.
            Value = this.value;
        }
    }

    public float Value
    {
        get => value;
        set
        {
            // Rounding comes before clamping, and halves go to the even number: 2.5 becomes 2.
            // Ordering the ends lets min exceed max, where Math.Clamp would throw.
            var now = Math.Clamp(whole ? MathF.Round(value) : value, MathF.Min(min, max), MathF.Max(min, max));
            // Drags that leave the value unchanged stay silent.
            if (now == this.value)
                return;
            this.value = now;
            Show();
            OnChanged.Invoke(now);
        }
    }

    protected override void OnEnable()
    {
        Show();
        if (Transform.Height == 0)
            Transform.Height = 40; // room for a finger
    }

    protected override void Down(PointerEvent e) => Follow(e);

    protected override void Drag(PointerEvent e) => Follow(e);

    void Follow(PointerEvent e)
    {
        if (!Interactable || Transform.Size.X <= 0)
            return;
        var part = (Transform.ToFlat(e.Position).X - Transform.Corner.X) / Transform.Size.X;
        // With ends 10 and 0, a quarter of the way gives 7.5.
        Value = min + (max - min) * Math.Clamp(part, 0, 1);
    }

    void Show()
    {
        bar ??= Object.GetComponent<Progress>() ?? Object.AddComponent<Progress>();
        if (bar.Knob == "")
        {
            bar.Front = "bar-fill";
            bar.Knob = "bar-knob";
        }
        // Equal ends would divide by zero.
        bar.Value = max == min ? 0 : (value - min) / (max - min);
    }
}
