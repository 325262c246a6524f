/*
 * Tests the window manager through real windows: their order and masks, exclusive and hidden
 * windows, animations, and whether closing cleans up. Opening and closing take time on the game's
 * clock, so tests run frames between a call and its check. The results are read from the layer's
 * objects, the manager's own state and, for the shade, a rendered picture.
 */
using SkiaSharp;

namespace Lumora.Client.Tests.Framework;

public sealed class WindowTests : IDisposable
{
    /// <summary>The error of a window that was opened without its data, which tests of the manager do on purpose.</summary>
    const string MissingArgument = "but got nothing";

    readonly Game game = new();

    WindowManager Windows => App.WindowManager;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Priorities_order_a_layer_and_its_topmost_mask_alone_shows()
    {
        game.Tolerate(MissingArgument);
        Windows.Open("RewardWindow");
        Windows.Open("RealNameWindow");
        Windows.Open("SignWindow");
        // Layer lists the lowest first, so this is not the order of opening: SignWindow was opened
        // last and still lies at the bottom.
        Assert.Equal(["SignWindow", "RewardWindow", "RealNameWindow"], game.Layer("LayerDefault"));
        Assert.Equal("RealNameWindow", Masked());
        Windows.Close("RealNameWindow");
        game.Advance(0.3f);
        Assert.Equal("RewardWindow", Masked());

        // Joins the names of all windows with an active mask, so a second mask would appear as a
        // second name and fail the comparison.
        string Masked() => string.Join(' ', game.Layer("LayerDefault").Where(name => game.Find(name + "/MaskBg") != null));
    }

    [Theory]
    [InlineData(SceneConst.Hall, 51)]
    [InlineData(SceneConst.Game, 102)]
    public void What_lies_behind_a_window_is_darker_in_the_hall_than_at_the_table(SceneConst scene, int white)
    {
        SceneTests.Enter(game, scene);
        GameUtils.ShowSmallPop(PopUpType.NORMAL, "好");
        game.Advance(0.5f);
        using var picture = SKBitmap.FromImage(Snapshot.Image(game.Stage, background: Colour.White));
        // The pixel near the corner shows the white background through the shade: 51 of 255 is a
        // fifth of the light, 102 is two fifths.
        Assert.InRange(picture.GetPixel(30, 30).Red, white, white + 6); // the kit's shade is not quite black
    }

    [Fact]
    public void An_exclusive_window_closes_the_others_but_two()
    {
        game.Tolerate(MissingArgument);
        GlobalConst.IsDebug = true;
        foreach (var key in new[] { "SettingWindow", "ChangeSceneWindow", "DisbandVoteWindow", "ResultWindow" })
            Windows.Open(key);
        game.Advance(0.3f);
        Assert.Equal(["ChangeSceneWindow", "DisbandVoteWindow", "ResultWindow"], game.Layer("LayerDefault"));
        Assert.Equal(2, game.Lines.Count(line => line.Contains("排除类型=============")));
    }

    [Fact]
    public void An_animated_window_slides_and_fades_in_and_out()
    {
        Windows.Open("SettingWindow");
        game.Advance(0.3f);
        // The resting height, read once the opening has finished. Both later checks measure from
        // it.
        var home = Group().LocalPosition.Y;
        Windows.Close("SettingWindow");
        HalfWay();
        game.Advance(0.2f);
        Assert.Empty(game.Layer("LayerDefault"));
        Windows.Open("SettingWindow");
        HalfWay();

        // Looked up anew on each call, because the window is closed and opened again in between.
        Transform Group() => game.Get("SettingWindow/Group").Transform;

        // Fits both directions: the group is as far below its resting place as its alpha is short
        // of 1. With a travel of 100, 100 × (1 - 0.293) gives 70.7.
        void HalfWay()
        {
            game.Advance(0.1f);
            Assert.Equal(home - 70.7f, Group().LocalPosition.Y, 1f);
            Assert.Equal(0.293f, Group().Object.GetComponent<CanvasGroup>()!.Alpha, 0.02f);
        }
    }

    [Fact]
    public void A_window_may_be_opened_again_while_its_predecessor_leaves()
    {
        Windows.Open("SettingWindow");
        game.Advance(0.3f);
        Windows.Close("SettingWindow");
        game.Advance(0.1f);
        // After 0.1 s the old window is still fading out. When its closing ends, it must not take
        // the new one with it or leave the count of displayed windows wrong.
        Windows.Open("SettingWindow");
        game.Advance(0.5f);
        Assert.Equal(["SettingWindow"], game.Layer("LayerDefault"));
        Assert.True(Windows.IsShow("SettingWindow"));
        Assert.Equal(1, BaseWindow.CurDisplayWindowCount);
    }

    [Fact]
    public void A_hidden_window_comes_back_when_another_closes_or_it_is_opened()
    {
        Windows.Open("LegalCheckWindow");
        Windows.HideWindow("LegalCheckWindow");
        Windows.Open("GameLegalWindow");
        // Opening another window does not bring the hidden one back; only closing that one does,
        // or opening the hidden one by its key.
        Assert.False(Windows.IsShow("LegalCheckWindow"));
        Windows.GetWindow<BaseWindow>("GameLegalWindow")!.OnClickClose();
        Assert.True(Windows.IsShow("LegalCheckWindow"));
        Windows.HideWindow("LegalCheckWindow");
        Windows.Open("LegalCheckWindow");
        Assert.True(Windows.IsShow("LegalCheckWindow"));
    }

    /// <summary>Closing a window must leave none of its objects behind.</summary>
    [Fact]
    public void Opening_and_closing_every_window_leaves_nothing()
    {
        // Totals that must be the same after any number of rounds. Routines are left out, because
        // some end only in real time and are awaited separately.
        int[] Count() =>
            [
                App.MessageCenter.ListenerCount,
                TimerManager.Instance.Count,
                game.Stage.Tweens.Count,
                BaseWindow.CurDisplayWindowCount,
                Windows.ShowWindowCount(),
            ];

        // By name, so that a failure tells which one stayed.
        string[] Objects() => [.. game.Stage.Roots.SelectMany(root => Paths(root.Transform)).Order()];

        // Yields the path of an object and then those of everything below it. Objects sorts them,
        // so only names and their number matter, not the order of siblings.
        static IEnumerable<string> Paths(Transform from) =>
            Enumerable.Range(0, from.ChildCount).SelectMany(i => Paths(from.Child(i))).Prepend(from.Path);

        game.Tolerate(MissingArgument);
        game.Stage.Single<Web>().Server = new RefusingServer();
        _ = App.FileUtils; // else the first event that takes long creates it
        Round(); // managers and bundles stay from their first use on
        var (before, objects, routines) = (Count(), Objects(), game.Stage.Routines.Count);
        // Many rounds, so that a leftover that does not come from every round still has a chance
        // to show.
        for (var i = 0; i < 50; i++)
            Round();
        Assert.Equal(before, Count());
        Assert.Equal(objects, Objects());
        // Fewer routines than at the start are fine, since some of those counted then may have
        // ended since.
        Assert.True(SpinWait.SpinUntil(RoutinesEnded, TimeSpan.FromSeconds(60)), "a window left a routine running");

        // Picture downloads wait for a worker thread, in real time. The game's clock stands still meanwhile.
        bool RoutinesEnded()
        {
            game.Stage.Frame(0);
            game.Stage.EndFrame();
            return game.Stage.Routines.Count <= routines;
        }

        void Round()
        {
            // These go at once when they have nothing to show: no wild tile to turn up, no packs to sell.
            foreach (var key in WindowKeyTests.WithWindow.Except([WindowConst.ShowGhost, WindowConst.FirePowerWindow]))
            {
                Windows.Open(key);
                // A window may need some frames before it shows. Closing it earlier would test a
                // cancelled opening instead.
                game.Until(() => Windows.IsShow(key), key);
                Windows.Close(key);
                // Gives the closing animation time to end, so the next window opens without this
                // one.
                game.Advance(0.3f);
            }
        }
    }

    /// <summary>Answers at once, so that no request of a window is still waiting when the test counts.</summary>
    sealed class RefusingServer : IWebServer
    {
        /// <summary>
        /// The callback runs before this returns, with status 200 and a body whose code is 1.
        /// </summary>
        public bool Ask(WebRequest request, Action<WebAnswer> answered)
        {
            answered(new(200, """{"code":1}"""u8.ToArray()));
            return true;
        }

        /// <summary>
        /// Gives no peer and calls neither callback, so no connection ever exists.
        /// </summary>
        public IWebPeer? Connect(string address, Action<byte[]> received, Action<int, string> closed) => null;
    }
}
