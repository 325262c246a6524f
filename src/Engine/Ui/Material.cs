namespace Lumora.Engine.Ui;

/// <summary>A tint and an opacity factor that several graphics can share. Templates write it as a colour.</summary>
public sealed class Material(Colour tint)
{
    /// <summary>Multiplies the tint's alpha.</summary>
    public float AlphaScale
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Changed?.Invoke();
        }
    } = 1;

    public Colour Colour => tint with { A = tint.A * AlphaScale };

    public event Action? Changed;

    public static Material Parse(string text) => new(Palette.Get(text));
}
