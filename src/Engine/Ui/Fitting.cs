namespace Lumora.Engine.Ui;

/// <summary>How a picture is scaled into a rectangle with a different aspect ratio.</summary>
public enum Fitting
{
    Stretch,
    Inside,
    Cover,
}
