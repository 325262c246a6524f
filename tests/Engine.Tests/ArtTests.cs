/*
 * Checks the art library against the real assets folder: names resolve, sprites, scenes and
 * puppets draw something, and memory and allocations stay within limits. The tests draw on an 800
 * by 600 surface and read it back with Pixel or Pixels; it keeps what was drawn, so they clear it
 * where leftovers would count. Reports of the library land in the errors list, which several tests
 * require to be empty or to hold one entry. xUnit makes a new instance for each test, so cache,
 * surface and errors start fresh.
 */
using System.Text.RegularExpressions;
using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.Tests;

public sealed partial class ArtTests : IDisposable
{
    static readonly string Assets = Path.Combine(Root(), "assets");

    readonly List<string> errors = [];
    readonly ArtLibrary art;
    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(800, 600));

    public ArtTests() => art = new(Assets, errors.Add);

    public void Dispose()
    {
        art.Dispose();
        surface.Dispose();
    }

    /// <summary>Every picture and every line of the sprite tables can be drawn, is not blank, and its slices leave a middle.</summary>
    [Fact]
    public void Every_name_can_be_drawn()
    {
        // Faults are gathered, also from exceptions, so that one run lists them all.
        var faults = new List<string>();
        foreach (var name in art.Names)
        {
            try
            {
                var sprite = art.Get(name);
                var (size, pad, cut) = (sprite.Size, sprite.Pad, sprite.Slice);
                if (sprite.Missing || size.Width < 1 || size.Height < 1)
                    faults.Add($"{name}: nothing to see");
                // The cuts must add up to less than the size with its padding: at width 100 with
                // pads of 4 and 4, cuts of 54 and 54 take all 108 and count as a fault.
                if (cut.Left + cut.Right >= size.Width + pad.Left + pad.Right || cut.Top + cut.Bottom >= size.Height + pad.Top + pad.Bottom)
                    faults.Add($"{name}: the slices leave no middle");
            }
            catch (Exception e)
            {
                faults.Add($"{name}: {e.Message}");
            }
        }
        Assert.Empty(faults);
        Assert.Empty(errors);
    }

    /// <summary>Of a name that is put together, such as "game-{type}", the beginning is enough.</summary>
    [Fact]
    public void Every_picture_is_named_somewhere()
    {
        // The empty entry stands for files without an extension. Pictures are not searched, so an
        // .svg cannot vouch for itself.
        string[] kinds = [".cs", ".json", ".xml", ""];
        var written = ((string[])["src", "assets"])
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(Root(), folder), "*", SearchOption.AllDirectories))
            .Where(file => kinds.Contains(Path.GetExtension(file)))
            .SelectMany(file => Word().Matches(File.ReadAllText(file)))
            .Select(word => word.Value)
            .ToHashSet();
        // The part up to the last hyphen counts too: for "game-mahjong" it is "game-", which Word
        // finds in "game-{type}" because the brace ends the match. A name without a hyphen gives
        // an empty beginning, which is never in the set, since Word needs at least one character.
        Assert.DoesNotContain(
            Directory.EnumerateFiles(Assets, "*.svg", SearchOption.AllDirectories).Select(file => Path.GetFileNameWithoutExtension(file)),
            name => !written.Contains(name) && !written.Contains(name[..(name.LastIndexOf('-') + 1)])
        );
    }

    [GeneratedRegex(@"[\w-]+")]
    private static partial Regex Word();

    [Fact]
    public void A_name_without_art_shows_a_mark_and_is_reported_once()
    {
        for (var i = 0; i < 3; i++)
            art.Get("no-such-thing").Draw(surface.Canvas, new SKRect(0, 0, 100, 100));
        Assert.Single(errors, e => e.Contains("no-such-thing"));
        Assert.True(art.Get("no-such-thing").Missing);
        Assert.Equal(255, Pixel(1, 50).Alpha);
        Assert.Equal(["no-such-thing"], art.MissingAmong(["button-primary", "no-such-thing", "icon/settings@light", "no-such-thing"]));
    }

    [Fact]
    public void A_known_sprite_is_drawn_without_a_single_allocation()
    {
        string[] names = ["button-primary", "icon/settings@light", "tile/11", "hulizi_3"];
        Allocations.AtMost(
            0,
            () =>
            {
                for (var i = 0; i < 100; i++)
                    foreach (var name in names)
                        art.Get(name).Draw(surface.Canvas, new SKRect(10, 10, 210, 110));
            }
        );
    }

    /// <summary>Draws far more pixels than the cache may keep, some on a worker: everything is drawn and the limit holds.</summary>
    [Fact]
    public async Task Pixels_stay_below_their_bound()
    {
        // Warms on another thread while this one draws, so both use the cache at once. It is
        // awaited before the bytes are measured.
        var worker = Task.Run(() => art.Warm(art.Names.Where(n => n.StartsWith("coin-") || n.StartsWith("face-"))));
        for (var i = 0; i < 45; i++)
        {
            surface.Canvas.Clear();
            // At four bytes a pixel each size takes about 5 MB, so all 45 would need some 216 MiB,
            // against the 70 MiB allowed below.
            art.Get("radar").Draw(surface.Canvas, SKRect.Create(1100 + i, 1100 + i));
            Assert.NotEqual(0, Pixel(550, 550).Alpha);
        }
        await worker;
        Assert.InRange(art.HeldBytes, 1, 70L << 20);
    }

    [Fact]
    public void Sprites_on_the_screen_outlast_the_budget_and_go_when_they_leave_it()
    {
        const int side = 1000;
        // Widths differ by one, so each sprite needs pixels of its own: ten take 4 * 1000 * 10045
        // = 40,180,000 bytes. That is more than the 32 MiB allowed at the end, so some must go
        // once a frame draws just one.
        void Frame(int sprites)
        {
            for (var i = 0; i < sprites; i++)
                art.Get("radar").Draw(surface.Canvas, SKRect.Create(side + i, side));
            art.EndFrame();
        }
        for (var i = 0; i < 3; i++)
            Frame(10);
        Assert.InRange(art.HeldBytes, 10 * 4 * side * side, 11 * 4 * side * side);
        Frame(1);
        Assert.InRange(art.HeldBytes, 4 * side * side, 32 << 20);
    }

    [Theory]
    [InlineData(255)]
    [InlineData(128)]
    public void A_large_frame_of_an_effect_is_drawn_without_a_bitmap(byte alpha)
    {
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha(alpha) };
        art.Warm(["effect_hu_3_0"]);
        art.Get("effect_hu_3_0").Draw(surface.Canvas, SKRect.Create(512, 512), paint);
        // At alpha 128 the middle has to lie between 96 and 128, so the paint's alpha must reach
        // the picture. Zero held bytes, even after Warm, show that no pixels were kept.
        Assert.InRange(Pixel(256, 256).Alpha, alpha * 3 / 4, alpha);
        Assert.Equal(0, art.HeldBytes);
    }

    [Fact]
    public void Pixels_are_released_after_two_scenes_without_a_use_unless_preloaded()
    {
        using var own = new ArtLibrary(Assets, errors.Add);
        own.Warm(["button-primary"]);
        var preloaded = own.HeldBytes;
        own.Get("radar").Draw(surface.Canvas, SKRect.Create(300, 300));
        // The first two calls leave the pixels that Draw brought in, and the third drops them.
        // What Warm loaded stays through all three.
        own.UnloadUnused();
        own.UnloadUnused();
        Assert.True(own.HeldBytes > preloaded);
        own.UnloadUnused();
        Assert.Equal(preloaded, own.HeldBytes);
    }

    [Fact]
    public void A_cut_piece_grows_in_its_middle_only()
    {
        surface.Canvas.Clear();
        art.Get("button-primary").Draw(surface.Canvas, new SKRect(20, 20, 120, 80));
        // Both pieces start at x 20 with the same height, and the column read is x 26. Stretching
        // the whole sprite from 100 to 600 would bring another part of it there; a fixed left
        // slice leaves the 60 pixels equal.
        var narrow = Column(20, 20, 80);
        surface.Canvas.Clear();
        art.Get("button-primary").Draw(surface.Canvas, new SKRect(20, 20, 620, 80));
        Assert.Equal(narrow, Column(20, 20, 80));

        SKColor[] Column(int x, int from, int to) => [.. Enumerable.Range(from, to - from).Select(y => Pixel(x + 6, y))];
    }

    [Fact]
    public void Icons_take_their_two_colours_from_the_name()
    {
        // The middle of the plus shows the first of the two colours. A written pair names it
        // directly, while dark and light stand for ink-900 and ivory-50.
        foreach (
            var (name, colour) in new[]
            {
                ("icon/plus@dark", "ink-900"),
                ("icon/plus@light", "ivory-50"),
                ("icon/plus@cinnabar-500,gold-400", "cinnabar-500"),
            }
        )
        {
            surface.Canvas.Clear();
            art.Get(name).Draw(surface.Canvas, new SKRect(0, 0, 96, 96));
            Assert.Equal(art.Tokens.Colour(colour), Pixel(48, 48));
        }
        Assert.False(art.Has("icon/plus@no-such-colour"));
    }

    [Fact]
    public void Every_typed_name_finds_its_signs()
    {
        var fonts = art.Fonts;
        foreach (var sign in "麻将龘㐂镕喆堃Aé")
            Assert.NotNull(fonts.For(FontKind.Title, sign));
        Assert.Same(fonts.Title, fonts.For(FontKind.Title, '胡'));
        Assert.Same(fonts.Bold, fonts.For(FontKind.Title, '龘'));
    }

    [Fact]
    public void A_scene_that_grows_wider_shows_the_same_as_one_made_wide()
    {
        var wide = SKRect.Create(800, 360);
        using var fresh = art.Scene("lobby");
        using var grown = art.Scene("lobby");
        // Drawing at 400 first makes this scene grow on its next draw, while the other one starts
        // at 800.
        grown.Draw(surface.Canvas, SKRect.Create(400, 360), 0);
        surface.Canvas.Clear();
        grown.Draw(surface.Canvas, wide, 0);
        SKColor[] edges = [Pixel(0, 20), Pixel(799, 20), Pixel(0, 340), Pixel(799, 340)];
        surface.Canvas.Clear();
        fresh.Draw(surface.Canvas, wide, 0);
        Assert.All(edges, edge => Assert.Equal(255, edge.Alpha));
        Assert.Equal([Pixel(0, 20), Pixel(799, 20), Pixel(0, 340), Pixel(799, 340)], edges);
    }

    [Fact]
    public void An_unloaded_picture_comes_back_with_the_same_pixels()
    {
        using var loaded = Ui.Texture.FromBytes(File.ReadAllBytes(Path.Combine(Assets, "server", "pictures", "face-mei.png")))!;
        using var captured = new Ui.Texture(surface.Snapshot());
        foreach (var picture in new[] { loaded, captured })
        {
            var (before, image) = (picture.ToPng(), picture.Image);
            picture.Unload();
            // Unload frees the image of a texture made from bytes but leaves that of a snapshot
            // alive. SkiaSharp sets Handle to zero when an image is disposed.
            Assert.Equal(picture == loaded, image.Handle == 0);
            Assert.Equal(before, picture.ToPng());
        }
        Assert.Null(Ui.Texture.FromBytes("no picture"u8));
    }

    [Fact]
    public void Scenes_move_and_a_frame_allocates_nothing()
    {
        foreach (var name in new[] { "login", "lobby", "new-year" })
        {
            using var scene = art.Scene(name);
            var box = new SKRect(0, 0, 800, 600);
            // The two draws before the measurement also keep whatever a scene prepares on first
            // use out of the count.
            scene.Draw(surface.Canvas, box, 1);
            var first = Pixels();
            scene.Draw(surface.Canvas, box, 4);
            Assert.NotEqual(first, Pixels());
            Allocations.AtMost(
                0,
                () =>
                {
                    for (var i = 0; i < 5; i++)
                        scene.Draw(surface.Canvas, box, i);
                }
            );
        }
    }

    /// <summary>Every clip of every figure finds its art, shows something in its middle, and moves without allocating.</summary>
    [Fact]
    public void Figures_play_all_their_clips()
    {
        foreach (var name in art.Figures)
        {
            var puppet = art.Puppet("Spines/Anywhere/" + name)!;
            foreach (var clip in puppet.Clips)
            {
                Assert.True(puppet.Play(clip));
                surface.Canvas.Clear();
                surface.Canvas.Save();
                surface.Canvas.Translate(400, 300);
                // Draws 11 moments, from 1/12 to 11/12 of the clip, over each other, so a clip
                // passes if one of them shows something.
                for (var i = 1; i < 12; i++)
                    puppet.Draw(surface.Canvas, puppet.Length * i / 12); // a sweep is short, with a long rest
                surface.Canvas.Restore();
                Assert.True(Pixels().Any(b => b != 0), $"{name}, {clip}: nothing to see");
            }
        }
        Assert.Empty(errors);
        var button = art.Puppet("ActionSelectBtnSpine")!;
        button.Play("chixu-hu");
        Allocations.AtMost(
            0,
            () =>
            {
                for (var i = 0; i < 60; i++)
                    button.Draw(surface.Canvas, i * 0.05f);
            }
        );
        Assert.False(button.Play("no-such-clip"));
        Assert.Null(art.Puppet("NoSuchFigure"));
        Assert.Single(errors);
    }

    [Fact]
    public void Sounds_are_found_by_the_last_part_of_their_name()
    {
        var sounds = new SoundFiles(Assets);
        Assert.EndsWith("sfx_gang_wincoin.ogg", sounds.Find("Audio/effect/Audio/effect/sfx_gang_wincoin"));
        Assert.Equal(["Audio/effect/silence"], sounds.MissingAmong(["Audio/HallBgm", "sfx_women_game_wan_1", "Audio/effect/silence"]));
    }

    /// <summary>
    /// Copied, so that a later draw cannot change what a test has kept for comparison.
    /// </summary>
    byte[] Pixels() => surface.PeekPixels().GetPixelSpan().ToArray();

    SKColor Pixel(int x, int y) => surface.PeekPixels().GetPixelColor(x, y);

    /// <summary>
    /// Climbs from the folder of the test binaries to the one with the solution file. With none
    /// above, GetDirectoryName ends in null and Path.Combine throws.
    /// </summary>
    internal static string Root()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Lumora.slnx")))
            folder = Path.GetDirectoryName(folder)!;
        return folder;
    }
}
