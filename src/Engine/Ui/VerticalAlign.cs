/*
 * Names three vertical positions; Top is the zero, hence default, value.
 */
namespace Lumora.Engine.Ui;

public enum VerticalAlign
{
    Top,
    Middle,
    Bottom,
}
