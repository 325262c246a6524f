using Lumora.Desktop.Machine;
using Lumora.Engine.Platform;

namespace Lumora.EndToEnd.Tests;

/// <summary>Keys meant for an input method do not reach the game.</summary>
public sealed class CompositionTests
{
    /// <summary>A character a frame: c is a letter key without text, T one with text, B Backspace, E Enter, X Escape, L Left.</summary>
    [Theory]
    [InlineData("ccccccBTB", "B")]
    [InlineData("cccEE", "E")]
    [InlineData("ccXB", "B")]
    [InlineData("ccBBB", "B")]
    [InlineData("ccLLTL", "L")]
    [InlineData("TTBEX", "BEX")]
    public void Only_keys_outside_a_composition_pass(string frames, string passed)
    {
        var named = new Dictionary<char, Key>
        {
            ['B'] = Key.Backspace,
            ['E'] = Key.Enter,
            ['X'] = Key.Escape,
            ['L'] = Key.Left,
        };
        var filter = new CompositionFilter();
        Assert.Equal(passed, string.Concat(frames.Where(Passes)));

        bool Passes(char frame)
        {
            List<Key> keys = named.TryGetValue(frame, out var key) ? [key] : [];
            filter.Apply(frame is 'c' or 'T' ? 1 : 0, frame == 'T', keys);
            return keys.Count > 0;
        }
    }
}
