namespace Lumora.Engine.Ui;

/// <summary>Which part of an image shows when its amount is below 1.</summary>
public enum FillKind
{
    Whole,
    FromLeft,
    FromRight,
    FromBottom,
    FromTop,
    Clockwise,
    Anticlockwise,
}
