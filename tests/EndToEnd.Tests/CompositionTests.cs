using Lumora.Desktop.Machine;
using Lumora.Engine.Platform;

namespace Lumora.EndToEnd.Tests;

/// <summary>Keys meant for an input method do not reach the game.</summary>
public sealed class CompositionTests
{
    /// <summary>c is a letter key without text, T one with text, B Backspace, E Enter, X Escape, L Left.</summary>
    [Theory]
    [InlineData("ccccccBTB", "B")]
    [InlineData("cccEE", "E")]
    [InlineData("ccXB", "B")]
    [InlineData("ccBBB", "B")]
    [InlineData("ccLLTL", "L")]
    [InlineData("TTBEX", "BEX")]
    public void Only_keys_outside_a_composition_pass(string struck, string passed)
    {
        var named = new Dictionary<char, Key>
        {
            ['B'] = Key.Backspace,
            ['E'] = Key.Enter,
            ['X'] = Key.Escape,
            ['L'] = Key.Left,
        };
        var filter = new CompositionFilter();
        Assert.Equal(passed, string.Concat(struck.Where(Passes)));

        bool Passes(char struck)
        {
            if (named.TryGetValue(struck, out var key))
                return filter.Passes(key);
            if (struck == 'c')
                filter.AddLetter();
            else
                filter.End();
            return false;
        }
    }
}
