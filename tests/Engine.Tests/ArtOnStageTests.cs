/*
 * Plays figures and backdrops from the assets folder on a stage with a headless host, and checks
 * completion events, the current clip, logged errors and drawn pixels. Each test hangs its objects
 * under one shared canvas with Add and then moves time on with Frames, so results depend on the
 * number of frames and not on real time. Picture renders the world into a bitmap for pixel checks.
 * Several waits rest on the lengths of the clips in the assets and have to be revisited when those
 * change.
 */
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Engine.Tests;

/// <summary>Figures and backdrops as parts of a stage whose clock is advanced by hand.</summary>
public sealed class ArtOnStageTests : IDisposable
{
    readonly HeadlessHost host = new(Path.Combine(ArtTests.Root(), "assets"), "");
    readonly Stage stage;
    readonly SceneObject canvas;

    public ArtOnStageTests()
    {
        stage = new(host);
        canvas = new("canvas");
        canvas.AddComponent<Canvas>();
    }

    public void Dispose() => stage.Dispose();

    T Add<T>()
        where T : Component, new()
    {
        var o = new SceneObject(typeof(T).Name, canvas.Transform);
        return o.AddComponent<T>();
    }

    /// <summary>
    /// Steps of 0.05 s, twenty to a second: 0.7 makes 14 frames. Rounding keeps a product just
    /// below a whole number from losing one.
    /// </summary>
    void Frames(float seconds)
    {
        for (var i = 0; i < (int)MathF.Round(seconds * 20); i++)
        {
            stage.Frame(0.05f);
            stage.EndFrame();
        }
    }

    [Fact]
    public void A_figure_tells_the_end_of_every_pass_and_plays_what_waits()
    {
        var told = new List<string>();
        var figure = Add<Figure>();
        figure.Source = "Spines/ResultWinner/ResultWinner";
        figure.OnComplete.AddListener(told.Add);
        figure.Play("dayingjia01");
        figure.Queue("dayingjia02", loop: true);
        Frames(0.7f);
        Assert.Empty(told);
        Frames(0.2f);
        Assert.Equal(["dayingjia01"], told);
        Assert.Equal("dayingjia02", figure.Clip);
        // Two passes of the looping clip fit into these 25 s and a third does not. At double speed
        // the next 6 s cover 12 s of the clip, enough for one more end.
        Frames(25);
        Assert.Equal(["dayingjia01", "dayingjia02", "dayingjia02"], told);
        figure.Speed = 2;
        Frames(6);
        Assert.Equal(4, told.Count);
        Assert.Empty(host.Log is LogList log ? log.Errors : []);
    }

    /// <summary>What the game loads as a template is there for every figure; those for four seats hold four.</summary>
    [Fact]
    public void Every_figure_can_be_loaded_and_one_with_a_single_clip_plays_at_once()
    {
        var art = stage.Single<FlatWorld>().Art;
        Assert.All(art.Figures, name => Assert.NotNull(Resources.Load<Template>("Spines/" + name)));
        var ring = Resources.Load<Template>("FrameAnimation/AvatarLiuGuang")!.Instantiate(canvas.Transform).GetComponent<Figure>()!;
        var seats = Resources.Load<Template>("Animation/AnimationSpines")!.Instantiate(canvas.Transform);
        Frames(0.1f);
        Assert.True(ring.Playing);
        Assert.False(seats.Transform.Find("AniSpine4")!.Object.GetComponent<Figure>()!.Playing);
        Assert.Empty(((LogList)host.Log).Errors);
    }

    /// <summary>
    /// A missing clip still reports its end under its own name, so a chain built on OnComplete goes
    /// on. Within 12 frames the listener starts the next clip, whose end is not reached yet.
    /// </summary>
    [Fact]
    public void What_waits_for_a_clip_goes_on_though_the_clip_is_missing()
    {
        var told = new List<string>();
        var figure = Add<Figure>();
        figure.Source = "GameEnd";
        figure.OnComplete.AddListener(name =>
        {
            told.Add(name);
            if (name == "no-such-clip")
                figure.Play("duijujieshu");
        });
        figure.Play("no-such-clip");
        Frames(0.6f);
        Assert.Equal(["no-such-clip"], told);
        Assert.Equal("duijujieshu", figure.Clip);
        Assert.Single(((LogList)host.Log).Errors);
    }

    [Fact]
    public void A_backdrop_covers_its_canvas_and_moves()
    {
        var backdrop = Add<Backdrop>();
        backdrop.Scene = "login";
        (backdrop.Transform.Width, backdrop.Transform.Height) = (1280, 720);
        var world = stage.Single<FlatWorld>();
        using var first = Picture(world);
        var drawn = stage.Version;
        Frames(1);
        Assert.NotEqual(drawn, stage.Version);
        using var later = Picture(world);
        Assert.Equal(255, first.GetPixel(2, 2).Alpha);
        Assert.Equal(255, first.GetPixel(1277, 717).Alpha);
        Assert.False(first.GetPixelSpan().SequenceEqual(later.GetPixelSpan()));
    }

    /// <summary>
    /// The caller disposes the bitmap. It is cleared to transparent first, so an alpha of 255 near
    /// the corners has to come from what the world draws.
    /// </summary>
    static SKBitmap Picture(FlatWorld world)
    {
        var bitmap = new SKBitmap(1280, 720);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        world.Draw(canvas);
        return bitmap;
    }
}
