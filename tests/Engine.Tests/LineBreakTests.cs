/*
 * Checks that closing marks move up from the start of a line, that a line emptied this way
 * vanishes, and that blank lines and a run of five marks stay.
 */
using Lumora.Engine.Ui;

namespace Lumora.Engine.Tests;

public class LineBreakTests
{
    [Theory]
    [InlineData("清一色\n，别跑", "清一色，\n别跑")]
    [InlineData("自摸\n！”", "自摸！”")]
    [InlineData("一\n，二\n。三", "一，\n二。\n三")]
    [InlineData("一\n\n二", "一\n\n二")]
    [InlineData("快\n！！！！！", "快\n！！！！！")]
    public void Closing_punctuation_moves_to_the_line_before(string text, string expected) =>
        Assert.Equal(expected, LineBreaks.HangPunctuation(text));
}
