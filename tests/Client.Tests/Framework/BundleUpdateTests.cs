/*
 * Checks asset bundles at three levels: the shipped files against the assets on disk, a packed
 * bundle handed straight to BundleContent.Current, and a bundle fetched from a local server at
 * login. The login tests first copy the shipped assets into a temporary folder, then alternate
 * Publish, which alters the served side, with SignIn, which runs a whole game against it.
 * Successive sign-ins within a test share the same Data folder, so what one has downloaded is
 * still there for the next. That is how a damaged download can be shown to leave the earlier
 * version in use.
 */
using System.IO.Enumeration;
using System.Text;
using Lumora.Engine.Effects;
using SkiaSharp;

namespace Lumora.Client.Tests.Framework;

/// <summary>The shipped bundles, and a changed one on its way from the local server into the game.</summary>
public sealed class BundleUpdateTests : IDisposable
{
    /// <summary>
    /// The root's name is what the test reads back as the template's Name, which proves that the
    /// downloaded window was loaded and not the shipped one.
    /// </summary>
    const string Window = """<Object name="Changed"/>""",
        Magenta = "#FF00FF",
        Cyan = "#00FFFF",
        Green = "#00FF00";

    /// <summary>
    /// xUnit creates a new instance for each test case, so downloads never carry over from one test
    /// to another, only between the sign-ins of one test.
    /// </summary>
    readonly string root = Directory.CreateTempSubdirectory("lumora-bundles").FullName;

    string Assets => Path.Combine(root, "assets");
    string Data => Path.Combine(root, "data");

    public void Dispose() => Directory.Delete(root, recursive: true);

    [Fact]
    public void The_shipped_list_is_current_and_bundles_list_assets_that_exist()
    {
        // Make builds the list afresh from the bundles. Line endings are evened out first, so a
        // checkout with CRLF does not look like a changed bundle.
        Assert.True(
            BundleCatalogue.Make(Game.Assets) == File.ReadAllText(BundleCatalogue.FileIn(Game.Assets)).ReplaceLineEndings("\n"),
            "A bundle has changed: run ./tool bundles"
        );
        using var game = new Game();
        var art = game.Stage.Single<FlatWorld>().Art;
        IEnumerable<string> FilesIn(string folder) =>
            Directory.EnumerateFiles(Path.Combine(Game.Assets, folder), "*", SearchOption.AllDirectories);
        // Drops subfolders and the extension and puts the kind in front, so fonts/title.otf
        // becomes font/title, the form in which links name assets.
        IEnumerable<string> NamesIn(string folder, string kind) => FilesIn(folder).Select(f => kind + Path.GetFileNameWithoutExtension(f));
        string[] assets =
        [
            .. art.Names.Select(name => "art/" + name),
            .. art.Figures.Select(name => "figure/" + name),
            .. ClipSet.Table.Names.Select(name => "effect/" + name),
            .. NamesIn("table/textures", "table/"),
            .. NamesIn("fonts", "font/"),
            .. NamesIn("audio", "audio/"),
            .. NamesIn("ui", "ui/"),
        ];
        var bundles = FilesIn("android").Select(file => Bundle.Open(file)!).ToList();
        // A link may hold wildcards, so it is matched as a pattern, with case counting. It has to
        // fit at least one asset; one that fits none is printed as the failure message, which
        // catches an asset renamed without its bundle.
        Assert.All(
            bundles.SelectMany(bundle => bundle.Links),
            link => Assert.True(assets.Any(asset => FileSystemName.MatchesSimpleExpression(link, asset, ignoreCase: false)), link)
        );
        // The manifest, and the bundle of optional windows, of which there are none.
        Assert.Equal(["Android", "popupwindow"], bundles.Where(b => b.Links.Count == 0).Select(b => b.Name).Order(StringComparer.Ordinal));
    }

    /// <summary>
    /// The held bytes are noted before the bundle is opened, then the warmer is stepped by hand
    /// until it is done, with no frame drawn in between. Growth can therefore not come from
    /// drawing.
    /// </summary>
    [Theory]
    [InlineData(AssetBundleName.SpineHu)]
    [InlineData(AssetBundleName.EffectSanKe)]
    [InlineData(AssetBundleName.EffectDragon)]
    public void Opening_a_bundle_rasterises_what_it_shows(string name)
    {
        using var game = new Game();
        var art = game.Stage.Single<FlatWorld>().Art;
        var cold = art.HeldBytes;
        AssetBundleMgr.Instance.LoadAssetBundle(name);
        for (var warmer = game.Stage.Single<BundleWarmer>(); !warmer.Done; Thread.Yield())
            warmer.Step();
        Assert.True(art.HeldBytes > cold);
    }

    /// <summary>
    /// Four sign-ins on one Data folder: shipped assets, changed ones, a damaged download, and the
    /// same download made whole. The first is the baseline that shows cyan and the purple sky are
    /// absent beforehand.
    /// </summary>
    [Fact]
    public void Changed_pictures_and_figures_show_in_the_lobby_and_a_damaged_download_leaves_the_old()
    {
        // The clip "hu" is pointed at a motion that shows one 80 by 80 patch. That makes 6400
        // pixels, and the range of 6000 to 6800 used below leaves 400 either way.
        const string figure = """
            { "motions": { "patch": { "length": 1, "loop": true, "parts": [{ "show": "patch", "size": [80, 80] }] } },
              "figures": { "HuSpine": { "clips": { "hu": "patch" } } } }
            """;
        AssetsCopy.Make(Game.Assets, Assets, ".");
        SignIn(
            (game, _) =>
            {
                UntilLobby(game);
                ShowWinFigure();
                Assert.Equal(0, Count(game, Cyan));
                Assert.False(SkyIsPurple(game));
            }
        );

        Publish(AssetBundleName.HallRes, ("lobby-sky.svg", Plain(Magenta, 1680, 720)));
        Publish(AssetBundleName.SpineHu, ("HuSpine.json", figure), ("patch.svg", Plain(Cyan)));
        SignIn(
            (game, asked) =>
            {
                UntilLobby(game);
                // Only the two published bundles are asked for, in this order; bundles that did
                // not change cause no request.
                Assert.Equal([AssetBundleName.HallRes, AssetBundleName.SpineHu], asked());
                ShowWinFigure();
                Assert.InRange(Count(game, Cyan), 6000, 6800);
                Assert.True(SkyIsPurple(game));
            }
        );

        // Still a valid picture: only the digest can tell.
        Publish(AssetBundleName.SpineHu, ("HuSpine.json", figure), ("patch.svg", Plain(Green)));
        var served = Path.Combine(BundleCatalogue.ChangedIn(Assets), AssetBundleName.SpineHu);
        var whole = File.ReadAllText(served);
        // Both colours are seven characters long, so the file keeps its length. This has to come
        // after Publish, whose catalogue then still describes the bytes before the change.
        File.WriteAllText(served, whole.Replace(Green, Magenta));
        SignIn(
            (game, _) =>
            {
                UntilLobby(game);
                ShowWinFigure();
                // Cyan comes from the download of the previous sign-in, so a refused file must not
                // remove or overwrite the one already held.
                Assert.InRange(Count(game, Cyan), 6000, 6800);
            }
        );
        // The original bytes fit the catalogue again, so no new Publish is needed. The next login
        // has to try once more in spite of the earlier refusal.
        File.WriteAllText(served, whole);
        SignIn(
            (game, _) =>
            {
                UntilLobby(game);
                ShowWinFigure();
                Assert.Equal(0, Count(game, Cyan));
                Assert.InRange(Count(game, Green), 6000, 6800);
            }
        );
    }

    /// <summary>
    /// The link says which asset the file stands in for, and the XML is a small template that shows
    /// that asset. In the last case the template itself is replaced, so there is no XML and the
    /// built-in one is shown by name.
    /// </summary>
    [Theory]
    [InlineData("art/golden-bell", "golden-bell.svg", """<Image sprite="golden-bell" width="99" height="99"/>""")]
    [InlineData("art/ink/11", "11.svg", """<Image sprite="tile/11" width="90" height="120"/>""")]
    [InlineData("font/regular", "regular.otf", """<Text value="麻将 Mahjong" width="300" height="60"/>""")]
    [InlineData("ui/EFF_jzz", "EFF_jzz.xml", null)]
    public void A_carried_file_changes_the_pixels_until_it_is_taken_back(string link, string file, string? xml)
    {
        using var game = new Game();
        // The replacement must be valid yet look different: another shipped font for the font, a
        // plain cyan picture for the pictures, and a template with a single image for the window.
        var content = Path.GetExtension(file) switch
        {
            ".otf" => File.ReadAllBytes(Path.Combine(Game.Assets, "fonts", "title.otf")),
            ".xml" => Encoding.UTF8.GetBytes("""<Image sprite="burst"/>"""),
            _ => Encoding.UTF8.GetBytes(Plain(Cyan)),
        };
        var before = Look();
        BundleContent.Current.Use([Bundle.Open(Bundle.Pack([(file, content)], link), "changed")!]);
        Assert.NotEqual(before, Look());
        // Use sets the whole list of bundles in force, so an empty list brings the built-in assets
        // back.
        BundleContent.Current.Use([]);
        Assert.Equal(before, Look());

        byte[] Look()
        {
            // The template is fetched anew on each call, because in the ui case it is the very
            // thing that changes.
            var shown = Show(xml == null ? Templates.Get("EFF_jzz") : Templates.FromText("test", xml, "test")!);
            game.Frame();
            var picture = game.Picture();
            // Without the destruction and the further frame, this sheet could still be in the next
            // picture and spoil the comparison.
            shown.Destroy();
            game.Frame();
            return picture;
        }
    }

    /// <summary>
    /// The bundles themselves are well formed; only the file inside is unusable. Some cases do not
    /// parse at all, while others are valid JSON that refers to a motion or clip that does not
    /// exist, so reading without an error is not enough to accept a file.
    /// </summary>
    [Theory]
    [InlineData("art/golden-bell", "golden-bell.svg", """<svg viewBox="0 0"/>""")]
    [InlineData("table/room", "room.svg", "<svg")]
    [InlineData("figure/HuSpine", "HuSpine.json", """{ "figures": { "HuSpine": { "clips": { "hu": "no-such-motion" } } } }""")]
    [InlineData("effect/rain", "rain.json", """{ "clips": { "rain": { "from": "no-such-clip" } } }""")]
    [InlineData("font/bold", "bold.otf", "no font")]
    public void An_unreadable_file_in_a_whole_bundle_is_logged_and_the_built_in_asset_stays(string link, string file, string content)
    {
        using var game = new Game();
        var art = game.Stage.Single<FlatWorld>().Art;
        // Gathers one value for each kind of asset under test into a tuple, so a single comparison
        // shows that none of them was replaced, not only the one the case aims at.
        object State() =>
            (
                art.Get("golden-bell").Size,
                art.Puppet("HuSpine")!.Length,
                art.Fonts.Bold,
                BundleContent.Current.Clips,
                BundleContent.Current.Table
            );
        var before = State();
        BundleContent.Current.Use([Bundle.Open(Bundle.Pack([(file, Encoding.UTF8.GetBytes(content))], link), "changed")!]);
        Assert.Contains(game.Warnings, line => line.Contains(file + " of the bundle changed is not used"));
        Assert.Equal(before, State());
    }

    [Fact]
    public void A_changed_bundle_is_downloaded_at_login_and_used_and_a_damaged_one_leaves_the_old()
    {
        AssetsCopy.Make(Game.Assets, Assets, ".");
        Publish(AssetBundleName.Audio, ("GameBgm.ogg", "first"));
        Publish(AssetBundleName.NobleTemplate, ("GameNobleRuleWindow.xml", Window));
        SignIn(
            (game, asked) =>
            {
                UntilLobby(game);
                Assert.Equal("first", Music());
                var template = AssetBundleMgr.Instance.LoadAsset<Template>(AssetBundleName.NobleTemplate, "GameNobleRuleWindow");
                Assert.Equal("Changed", template!.Name);
            }
        );

        Publish(AssetBundleName.Audio, ("GameBgm.ogg", "second"));
        var served = Path.Combine(BundleCatalogue.ChangedIn(Assets), AssetBundleName.Audio);
        var whole = File.ReadAllBytes(served);
        // Only the last byte is replaced, so the length stays as it was and a check of size alone
        // would not notice.
        File.WriteAllBytes(served, [.. whole[..^1], 0]);
        SignIn(
            (game, asked) =>
            {
                UntilLobby(game);
                Assert.Equal("first", Music());
                // The window bundle was fetched at the first sign-in and has not changed since, so
                // only the audio is asked for.
                Assert.Equal(["audio"], asked());
            }
        );
        File.WriteAllBytes(served, whole);
        SignIn(
            (game, asked) =>
            {
                UntilLobby(game);
                Assert.Equal("second", Music());
                // The damaged audio was not kept as current, so the same bundle is asked for
                // again.
                Assert.Equal(["audio"], asked());
            }
        );
    }

    /// <summary>Downloaded bundles are read on a worker, so the time-out is in real time.</summary>
    static void UntilLobby(Game game)
    {
        // The assertion is the body of the loop, so a login that gets stuck fails the test instead
        // of hanging it.
        for (var watch = System.Diagnostics.Stopwatch.StartNew(); App.SceneController.GetCurSceneKey() != SceneConst.Hall; game.Frame())
            Assert.True(watch.Elapsed.TotalSeconds < 60, "the lobby did not come");
    }

    /// <summary>
    /// LoadAudioClip gives a path, and the published "ogg" is plain text, so reading the file tells
    /// which version the game would play.
    /// </summary>
    static string Music() => File.ReadAllText(App.AudioManager.LoadAudioClip(AudioPath.GameBgm)!);

    static string Plain(string colour, int width = 90, int height = 120) =>
        $"""<svg viewBox="0 0 {width} {height}"><rect width="{width}" height="{height}" fill="{colour}"/></svg>""";

    /// <summary>Shows the template over everything else.</summary>
    static SceneObject Show(Template template)
    {
        var sheet = new SceneObject("test").AddComponent<Canvas>();
        sheet.SortingOrder = short.MaxValue;
        template.Instantiate(sheet.Transform);
        return sheet.Object;
    }

    static SceneObject ShowWinFigure() => Show(Resources.Load<Template>("HuSpine")!);

    /// <summary>Pixels of the screen that have exactly this colour.</summary>
    static int Count(Game game, string colour)
    {
        // A moment passes so that the figure just shown is on screen. Blended edge pixels differ
        // from the exact colour and are not counted, which is why callers test a range.
        game.Advance(0.2f);
        using var picture = SKBitmap.Decode(game.Picture());
        return picture.Pixels.AsSpan().Count(SKColor.Parse(colour));
    }

    /// <summary>By hue, since a pop-up may dim the lobby.</summary>
    static bool SkyIsPurple(Game game)
    {
        game.Advance(1);
        using var picture = SKBitmap.Decode(game.Picture());
        // Magenta has hue 300. Darkening it evenly, say from #FF00FF to #800080, leaves the hue at
        // 300, so a dimmed sky still passes.
        return picture.GetPixel(170, 130).Hue is > 260 and < 320;
    }

    /// <summary>
    /// Puts a changed bundle on the served side under the name of a shipped one, which must exist
    /// because its links are taken over. The catalogue is rebuilt last, since it has to describe
    /// the bytes just written.
    /// </summary>
    void Publish(string bundle, params (string Name, string Content)[] files)
    {
        var changed = Path.Combine(BundleCatalogue.ChangedIn(Assets), bundle);
        Directory.CreateDirectory(Path.GetDirectoryName(changed)!);
        // The second line of a bundle file is JSON that holds its links.
        var links = Json.Parse(File.ReadLines(Path.Combine(Assets, "android", bundle)).ElementAt(1))
            .Items("links")
            .Select(l => l.ToString());
        File.WriteAllBytes(changed, Bundle.Pack(files.Select(file => (file.Name, Encoding.UTF8.GetBytes(file.Content))), [.. links]));
        File.WriteAllText(BundleCatalogue.FileIn(Assets), BundleCatalogue.Make(Assets));
    }

    /// <summary>Starts the game with updates on and begins a login. The test is also given the names of the bundles asked for.</summary>
    void SignIn(Action<Game, Func<string[]>> then)
    {
        // The game is disposed when the callback returns, so the next SignIn is a true restart
        // that finds only what was stored in Data.
        using var game = new OnlineGame(Data, assets: Assets);
        game.Stage.Single<ClientSettings>().UpdateBundles = true;
        App.ConnManager.ClearSession(); // or the second start would also sign in by itself
        GameStart.Begin(game.Server.BaseAddress.ToString());
        game.Until(() => App.MainController.hasInit, "the login screen");
        App.LoginManager.StartLogin(new() { type = LoginRequestType.Guest, code = "0123456789abcdef" });
        // The names are worked out when the callback asks, so they cover requests up to that
        // moment. A path ending in /bundles/audio splits in two and gives "audio"; a request
        // without that part stays whole and is dropped.
        then(game, () => [.. game.Road.Asked.Select(asked => asked.What.Split("/bundles/")).Where(p => p.Length == 2).Select(p => p[1])]);
    }
}
