namespace Lumora.Client.Tests.Framework;

/// <summary>The shipped bundles, and a changed one on its way from the local server into the game.</summary>
public sealed class BundleUpdateTests : IDisposable
{
    const string Window = """<Object name="Changed"/>""";

    readonly string root = Directory.CreateTempSubdirectory("lumora-bundles").FullName;

    string Assets => Path.Combine(root, "assets");
    string Data => Path.Combine(root, "data");

    public void Dispose() => Directory.Delete(root, recursive: true);

    [Fact]
    public void The_shipped_list_is_current_and_bundles_list_figures_that_exist()
    {
        Assert.True(
            BundleCatalogue.Make(Game.Assets) == File.ReadAllText(BundleCatalogue.FileIn(Game.Assets)).ReplaceLineEndings("\n"),
            "A bundle has changed: run ./tool bundles"
        );
        using var game = new Game();
        var art = game.Stage.Single<FlatWorld>().Art;
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Game.Assets, "android"), "*", SearchOption.AllDirectories))
            Assert.Empty(Bundle.Open(file)!.Figures.Except(art.Figures));

        var cold = art.HeldBytes;
        AssetBundleMgr.Instance.LoadAssetBundle(AssetBundleName.SpineHu);
        for (var warmer = game.Stage.Single<FigureWarmer>(); !warmer.Done; Thread.Yield())
            warmer.Step();
        Assert.True(art.HeldBytes > cold, "opening a bundle prepares its figures");
    }

    [Fact]
    public void A_changed_bundle_is_downloaded_at_login_and_used_and_a_damaged_one_leaves_the_old()
    {
        CopyAssets();
        Publish(AssetBundleName.Audio, "GameBgm.ogg", "first");
        Publish(AssetBundleName.NobleTemplate, "GameNobleRuleWindow.xml", Window);
        SignIn(
            (game, asked) =>
            {
                UntilLobby(game);
                Assert.Equal("first", Music());
                var template = AssetBundleMgr.Instance.LoadAsset<Template>(AssetBundleName.NobleTemplate, "GameNobleRuleWindow");
                Assert.Equal("Changed", template!.Name);
            }
        );

        Publish(AssetBundleName.Audio, "GameBgm.ogg", "second");
        var served = Path.Combine(BundleCatalogue.ChangedIn(Assets), AssetBundleName.Audio);
        var whole = File.ReadAllBytes(served);
        File.WriteAllBytes(served, [.. whole[..^1], 0]);
        SignIn(
            (game, asked) =>
            {
                game.Until(() => game.Find("SmallPopWindow") != null, "the retry dialog");
                Assert.Equal("first", Music());
                Assert.Equal(["audio"], asked());
                File.WriteAllBytes(served, whole);
                game.Advance(0.5f);
                game.Click("sureBtn");
                UntilLobby(game);
                Assert.Equal("second", Music());
                Assert.Equal(["audio", "audio"], asked());
            }
        );
    }

    /// <summary>Downloaded bundles are read on a worker, so the patience is real time.</summary>
    static void UntilLobby(Game game)
    {
        for (var watch = System.Diagnostics.Stopwatch.StartNew(); App.SceneController.GetCurSceneKey() != SceneConst.Hall; game.Frame())
            Assert.True(watch.Elapsed.TotalSeconds < 60, "the lobby did not come");
    }

    static string Music() => File.ReadAllText(App.AudioManager.LoadAudioClip(AudioPath.GameBgm)!);

    void Publish(string bundle, string file, string content)
    {
        var changed = Path.Combine(BundleCatalogue.ChangedIn(Assets), bundle);
        Directory.CreateDirectory(Path.GetDirectoryName(changed)!);
        File.WriteAllBytes(changed, Bundle.Pack([(file, System.Text.Encoding.UTF8.GetBytes(content))], "audio/*"));
        File.WriteAllText(BundleCatalogue.FileIn(Assets), BundleCatalogue.Make(Assets));
    }

    void CopyAssets()
    {
        Directory.CreateDirectory(Assets);
        foreach (var folder in Directory.GetDirectories(Game.Assets))
        {
            if (Path.GetFileName(folder) is not ("server" or "config"))
            {
                Directory.CreateSymbolicLink(Path.Combine(Assets, Path.GetFileName(folder)), folder);
                continue;
            }
            foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            {
                var copy = Path.Combine(Assets, Path.GetRelativePath(Game.Assets, file));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.Copy(file, copy);
            }
        }
    }

    /// <summary>Starts the game with updates on and begins a login. The test is also given the names of the bundles asked for.</summary>
    void SignIn(Action<Game, Func<string[]>> then)
    {
        using var game = new OnlineGame(Data, assets: Assets);
        game.Stage.Single<ClientSettings>().UpdateBundles = true;
        App.ConnManager.ClearSession(); // or the second start would also sign in by itself
        GameStart.Begin(game.Server.BaseAddress.ToString());
        game.Until(() => App.MainController.hasInit, "the login screen");
        App.LoginManager.StartLogin(new() { type = LoginRequestType.Guest, code = "0123456789abcdef" });
        then(game, () => [.. game.Road.Asked.Select(asked => asked.What.Split("/bundles/")).Where(p => p.Length == 2).Select(p => p[1])]);
    }
}
