/*
 * Tells Digits which box edge, or the middle, anchors its glyphs.
 */
namespace Lumora.Engine.Ui;

public enum Align
{
    Left,
    Centre,
    Right,
}
