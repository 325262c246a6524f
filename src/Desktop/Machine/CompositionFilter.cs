using Lumora.Engine.Platform;

namespace Lumora.Desktop.Machine;

/// <summary>
/// Filters out keys meant for an input method (IME). The window receives them too and is not told about the composition; the only
/// sign is letter keys that produce no text.
/// </summary>
public sealed class CompositionFilter
{
    int composing;

    /// <summary>A letter key was pressed that produced no text.</summary>
    public void AddLetter() => composing++;

    /// <summary>Text has arrived.</summary>
    public void End() => composing = 0;

    /// <summary>False for a key of the input method.</summary>
    public bool Passes(Key key)
    {
        if (composing == 0)
            return true;
        switch (key)
        {
            case Key.Backspace:
                composing--;
                return false;
            case Key.Enter or Key.Escape:
                composing = 0;
                return false;
            // These move within the word or its candidates; the field's own caret must stay.
            default:
                return key is not (Key.Left or Key.Right or Key.Up or Key.Down or Key.Home or Key.End or Key.Delete or Key.Tab);
        }
    }
}
