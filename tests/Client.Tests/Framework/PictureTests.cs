/*
 * Checks how AsyncImage deals with pictures from the web: late answers, cleared widgets, addresses
 * outside the web, and a sprite that takes the picture's place. The constructor replaces the
 * answer of the game's Web component, so requests are noted in asked and get a small red picture
 * without a network. Tests that expect nothing to happen advance the game, sleep briefly in real
 * time and advance again, which gives background work a chance to deliver.
 */
namespace Lumora.Client.Tests.Framework;

public sealed class PictureTests : IDisposable
{
    const string A = "https://pictures/a.png",
        B = "https://pictures/b.png";

    readonly Game game = new();
    readonly List<string> asked = [];

    public PictureTests()
    {
        var png = Snapshot.Png(game.Stage, 8, 8, Colour.Red);
        game.Stage.Single<Web>().Answer = request =>
        {
            asked.Add(request.Url);
            return request.Url.StartsWith("http") ? WebAnswer.Of(png) : null;
        };
    }

    public void Dispose() => game.Dispose();

    static AsyncImage Widget() => new SceneObject("picture").AddComponent<AsyncImage>();

    /// <summary>
    /// Runs the game until the widget reports completion, so the picture is loaded when this
    /// returns.
    /// </summary>
    void Show(AsyncImage widget, string url)
    {
        var done = false;
        widget.SetAsyncUrl(url, () => done = true);
        game.Until(() => done, url);
    }

    [Fact]
    public void The_picture_asked_for_last_stays_and_is_fetched_once()
    {
        var (first, second) = (Widget(), Widget());
        // B is loaded first, so the second widget can take it at once, while its request for A is
        // still open. A's late answer must not replace it, and asked holds B only once.
        Show(first, B);
        var shown = first.Texture;
        second.SetAsyncUrl(A);
        second.SetAsyncUrl(B);
        Assert.Same(shown, second.Texture);
        game.Advance(0.5f);
        Thread.Sleep(50);
        game.Advance(0.5f);
        Assert.Same(shown, second.Texture);
        Assert.Equal([B, A], asked);
    }

    [Fact]
    public void A_seat_that_was_cleared_stays_empty()
    {
        var widget = Widget();
        widget.SetAsyncUrl(A);
        // Clears while the request is still under way, so an answer that arrives later must be
        // dropped.
        widget.ClearPicture();
        game.Advance(0.2f);
        Thread.Sleep(50);
        game.Advance(0.2f);
        Assert.Null(widget.Texture);
    }

    [Fact]
    public void Only_the_web_is_asked_for_pictures()
    {
        // The file really exists and is a valid picture, so a missing file cannot be the reason
        // that nothing is asked.
        var secret = Path.Combine(game.Host.DataFolder, "secret.png");
        File.WriteAllBytes(secret, Snapshot.Png(game.Stage, 8, 8, Colour.Red));
        var widget = Widget();
        widget.SetAsyncUrl(new Uri(secret).AbsoluteUri);
        game.Advance(0.2f);
        Assert.Empty(asked);
    }

    [Fact]
    public void A_plain_item_replaces_the_downloaded_picture_of_a_dress_up()
    {
        var widget = Widget();
        DisplayUtils.SetSpriteNameByItemInfo(new(icon: A, isCloth: true), widget);
        game.Until(() => widget.Enabled, "the picture");
        // No frame runs between this call and the next, so the plain item arrives just after a
        // second picture was requested.
        DisplayUtils.SetSpriteNameByItemInfo(new(icon: B, isCloth: true), widget);
        DisplayUtils.SetSpriteNameByItemInfo(new(icon: "face-empty"), widget);
        Assert.Equal((true, null, "face-empty"), (widget.Enabled, widget.Texture, widget.Sprite));
    }
}
