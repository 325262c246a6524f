/*
 * Lists the kinds of input: words, a number or a password.
 */
namespace Lumora.Engine.Ui;

public enum InputKind
{
    Words,
    Number,
    Password,
}
