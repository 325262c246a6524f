using Lumora.Engine.Platform;

namespace Lumora.Desktop.Machine;

/// <summary>
/// Filters out keys meant for an input method (IME). The window receives them too and is not told about the composition; the only
/// sign is letter keys that produce no text.
/// </summary>
public sealed class CompositionFilter
{
    int composing;

    /// <summary>Takes one frame's input and removes the input method's keys from <paramref name="keys"/>.</summary>
    public void Apply(int letterKeys, bool broughtText, List<Key> keys)
    {
        if (!broughtText)
            composing += letterKeys;
        // These move within the word or its candidates; the field's own caret must stay.
        if (composing > 0)
            keys.RemoveAll(key => key is Key.Left or Key.Right or Key.Up or Key.Down or Key.Home or Key.End or Key.Delete or Key.Tab);
        if (composing > 0 && keys.Remove(Key.Backspace))
            composing--;
        if (composing > 0 && keys.RemoveAll(key => key is Key.Enter or Key.Escape) > 0)
            composing = 0;
        if (broughtText)
            composing = 0;
    }
}
