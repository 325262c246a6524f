namespace Lumora.Engine.Ui;

/// <summary>What happens to text that does not fit its rectangle.</summary>
public enum Overflow
{
    Show,
    Ellipsis,
}
