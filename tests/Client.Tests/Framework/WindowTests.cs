namespace Lumora.Client.Tests.Framework;

public sealed class WindowTests : IDisposable
{
    readonly Game game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_toast_shows_and_goes()
    {
        GameUtils.ToastTips("第一句");
        game.Advance(1);
        GameUtils.ToastTips("第二句");
        game.Advance(1.9f);
        Assert.Equal("第二句", game.Text("ToastWindow/tipsText"));
        game.Advance(0.2f);
        Assert.Null(game.Find("ToastWindow"));
    }
}
