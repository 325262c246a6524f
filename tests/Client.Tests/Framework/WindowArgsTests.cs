/*
 * Checks how windows read the arguments they are opened with. Wrong ones must be logged: Expect
 * announces the error, and disposing the game fails the test if it never came. Optional ones are
 * read from a WindowArgs directly.
 */
namespace Lumora.Client.Tests.Framework;

public sealed class WindowArgsTests : IDisposable
{
    readonly Game game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("ToastWindow", new object?[] { "text" }, "argument 0 should be ToastData, but got String")]
    [InlineData("ToastWindow", new object?[] { null }, "argument 0 should be ToastData, but got null")]
    [InlineData("ToastWindow", new object?[0], "argument 0 should be ToastData, but got nothing")]
    [InlineData("GameLegalWindow", new object?[] { GameLegelType.AgeTips, 7 }, "argument 1 should be String, but got Int32")]
    [InlineData("RewardWindow", new object?[] { 7L }, "argument 0 should be RewardInfo or List<RewardInfo>, but got Int64")]
    public void A_wrong_argument_is_logged_with_window_position_and_both_types(string window, object?[] data, string error)
    {
        game.Expect($"{window}: {error}");
        App.WindowManager.Open(window, data);
        game.Advance(0.3f);
    }

    [Fact]
    public void An_optional_argument_may_be_missing_or_null()
    {
        var args = new WindowArgs("Any", [5, null]);
        // Index 0 holds 5, so its default of 1 is ignored. Index 1 is null and index 2 lies past
        // the end, so both give their defaults.
        Assert.Equal((5, "none", true), (args.Optional(0, 1), args.Optional(1, "none"), args.Optional(2, true)));
    }
}
