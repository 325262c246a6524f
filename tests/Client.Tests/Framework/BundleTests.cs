/*
 * Tests the loading, counting and downloading of asset bundles on a temporary copy of the game's
 * assets. The constructor writes a manifest and three tiny bundles, then starts the game and
 * initialises the AssetBundleMgr singleton that all tests use. The first tests load and release
 * those bundles and read their reference counts through Counts. The later ones call Offer first,
 * which writes an update list and answers the web requests. They steer the answers through failing
 * and missing, and read from asked what was requested and in which order.
 */
using System.Text;

namespace Lumora.Client.Tests.Framework;

/// <summary>Test bundles beside the game's assets: one that depends on two others, all reference-counted.</summary>
public sealed class BundleTests : IDisposable
{
    const string Hu = AssetBundleName.SpineHu,
        Fan = AssetBundleName.SpineFan,
        Ting = AssetBundleName.SpineTing;

    readonly string assets = Directory.CreateTempSubdirectory("lumora-assets").FullName;
    readonly Game game;

    public BundleTests()
    {
        AssetsCopy.Make(Game.Assets, assets, "art", "audio", "fonts", "server", "table", "ui");
        // Hu depends on the other two, so loading or releasing it has to carry them along.
        Put(
            "Android",
            ("AssetBundleManifest.json", $$"""{"{{Hu}}": ["{{Fan}}", "{{Ting}}"], "{{Fan}}": [], "{{Ting}}": [], "audio": []}""")
        );
        foreach (var name in new[] { Hu, Fan, Ting })
            Put(name, ("note.txt", name));
        // The manifest and the bundles are written before this, so that the game and Init find
        // them.
        game = new(assets: assets);
        Bundles.Init();
    }

    static AssetBundleMgr Bundles => AssetBundleMgr.Instance;

    public void Dispose()
    {
        // The game goes first, because it may still be using files in the folder that is deleted
        // next.
        game.Dispose();
        Directory.Delete(assets, recursive: true);
    }

    string FileOf(string bundle) => Path.Combine(assets, "android", bundle);

    void Put(string bundle, params (string Name, string Text)[] files)
    {
        // A bundle's name may contain folders, which have to exist before the file can be written.
        Directory.CreateDirectory(Path.GetDirectoryName(FileOf(bundle))!);
        File.WriteAllBytes(FileOf(bundle), Bundle.Pack(files.Select(f => (f.Name, Encoding.UTF8.GetBytes(f.Text)))));
    }

    string? LoadSlowly()
    {
        // The start value tells a load that has answered with null from one that has not answered
        // yet. The folders in the asset's path do not matter: the entry is packed as note.txt and
        // found by its last part without the extension.
        string? got = "nothing came";
        Bundles.LoadAssetAsyn<string>(text => got = text, Hu, "any/folder/note");
        game.Until(() => got != "nothing came", "an answer");
        return got;
    }

    /// <summary>
    /// Gives the counts in the order Hu, Fan, Ting, with -1 for a bundle that is not loaded. That
    /// differs from 0, which is loaded but held by nobody.
    /// </summary>
    int[] Counts => [.. new[] { Hu, Fan, Ting }.Select(name => Bundles.GetAssetBundleInfo(name)?.GetRefCount() ?? -1)];

    [Fact]
    public void A_load_always_answers_and_works_again_when_the_file_is_back()
    {
        // A dependency that is missing makes the whole load answer null. One whose file exists but
        // is no bundle does not: Hu still loads, and Ting is not taken as loaded, so it can be
        // read anew once its file is good again.
        File.Delete(FileOf(Ting));
        Assert.Null(LoadSlowly());
        File.WriteAllText(FileOf(Ting), "no bundle");
        Assert.Equal(Hu, LoadSlowly());
        Assert.False(Bundles.HasLoadAb(Ting));
        Put(Ting, ("note.txt", "back"));
        Assert.Equal("back", Bundles.LoadAsset<string>(Ting, "note"));
    }

    [Fact]
    public void What_nobody_holds_goes_ten_seconds_later()
    {
        Assert.Equal(Hu, Bundles.LoadAsset<string>(Hu, "note"));
        // Loading the same bundle again does not raise its count, so a single Release below brings
        // all three to 0.
        Bundles.LoadAsset<string>(Hu, "note");
        Assert.Equal([1, 1, 1], Counts);
        new SceneObject("animations").AddComponent<AssetBundleAutoRelease>();
        game.Advance(5);
        Bundles.Release(Hu);
        // The ten seconds count from the release. At this point 11 have passed since the component
        // was added but just 6 since the release, so the bundles are still loaded with a count of
        // 0.
        game.Advance(6);
        Assert.Equal([0, 0, 0], Counts);
        game.Advance(10);
        Assert.Equal([-1, -1, -1], Counts);
    }

    [Fact]
    public void Back_in_the_hall_every_counted_bundle_goes()
    {
        // The manifest lists audio too, but it has to survive the collection that drops the other
        // three although their counts are still 1.
        Put("audio", ("note.txt", "stays"));
        Bundles.LoadAsset<string>("audio", "note");
        Bundles.LoadAsset<string>(Hu, "note");
        Bundles.BundleGC(false);
        Assert.Equal([1, 1, 1], Counts);
        Bundles.BundleGC(true);
        Assert.Equal([-1, -1, -1], Counts);
        Assert.True(Bundles.HasLoadAb("audio"));
    }

    // ---- downloads ----

    readonly List<string> asked = [];
    /// <summary>
    /// Both hold the last letters of bundle names and are looked up at each request, so a test can
    /// change them between two downloads. A failing bundle is answered as offline, a missing one
    /// with 404.
    /// </summary>
    readonly HashSet<string> failing = [],
        missing = [];

    /// <summary>Five bundles on the storage server.</summary>
    void Offer(string md5OfC = "")
    {
        GlobalConst.isPCABDebugTest = true;
        var list = new JsonArray();
        // The server sends each bundle's own name as its content, so the hash of the name is the
        // right one. Passing md5OfC gives bundle c a hash that its content does not match.
        foreach (var name in "abcde")
            list.Add(
                new JsonObject
                {
                    ["name"] = $"new/{name}",
                    ["crc"] = 7,
                    ["md5"] = name == 'c' && md5OfC != "" ? md5OfC : MD5Utils.CalcMD5($"new/{name}"),
                    ["size"] = 1_000_000,
                }
            );
        Directory.CreateDirectory(Path.Combine(assets, "config"));
        File.WriteAllText(
            Path.Combine(assets, "config", "abUpdateConfig.json"),
            new JsonArray(
                new JsonObject
                {
                    ["platform"] = "test",
                    ["resPath"] = "https://store/ab",
                    ["isAutoBuild"] = true,
                    ["abList"] = list,
                }
            ).ToJsonString()
        );
        // The address is cut down to the bundle's name, such as new/b. Its last letter is recorded
        // and selects the answer, and the whole name is sent back as the content.
        game.Stage.Single<Web>().Answer = request =>
        {
            var name = request.Url["https://store/ab/".Length..];
            asked.Add(name[^1..]);
            return failing.Contains(name[^1..]) ? WebAnswer.Offline
                : missing.Contains(name[^1..]) ? WebAnswer.Of("", 404)
                : WebAnswer.Of(name);
        };
    }

    [Fact]
    public void A_failed_download_asks_and_then_fetches_only_what_is_missing()
    {
        Offer();
        failing.UnionWith(["b", "d"]);
        var done = 0;
        Assert.True(Bundles.CheckNeedUpdate(() => done++));
        game.Until(() => game.Find("SmallPopWindow") != null, "the question");
        // The callback has not run while the question is open, so whoever waits for the update is
        // held back until the player answers.
        Assert.Equal(("您当前网络较差，请检查网络后再次尝试登录！", 0), (game.Text("SmallPopWindow/tipsText"), done));
        asked.Clear();
        failing.Clear();
        game.Click("SmallPopWindow/sureBtn");
        game.Until(() => done == 1, "the end");
        // The record was emptied before the retry, so it shows that the three bundles already
        // stored are not fetched again.
        Assert.Equal(["b", "d"], asked);
        var list = File.ReadAllText(Bundles.GetConfigPath());
        Assert.Equal((5, false), (JsonNode.Parse(list)!["abList"]!.AsArray().Count, list.Contains(' ')));
        // With everything stored there is nothing to download, so the call says false and the
        // callback is not used.
        Assert.False(Bundles.CheckNeedUpdate(() => done++));
    }

    [Fact]
    public void A_download_that_a_power_cut_has_emptied_is_replaced_by_the_shipped_bundle_and_fetched_again()
    {
        Offer();
        var done = 0;
        Bundles.CheckNeedUpdate(() => done++);
        game.Until(() => done == 1, "the download");
        // The first is a downloaded file. The second is where a downloaded copy of Hu would be,
        // and it gets an empty file that the loader has to pass over in favour of the bundle in
        // the assets.
        var (emptied, shipped) = (Path.Combine(Bundles.GetRootPath(), "new", "b"), Path.Combine(Bundles.GetRootPath(), Hu));
        File.WriteAllText(emptied, "");
        Directory.CreateDirectory(Path.GetDirectoryName(shipped)!);
        File.WriteAllText(shipped, "");
        asked.Clear();
        Assert.Equal(Hu, Bundles.LoadAsset<string>(Hu, "note"));
        Assert.True(Bundles.CheckNeedUpdate(() => done++));
        game.Until(() => done == 2, "the second download");
        // An empty file counts as not downloaded, so b is fetched once more and gets its content
        // back.
        Assert.Equal(("b", "new/b"), (string.Concat(asked), File.ReadAllText(emptied)));
    }

    [Fact]
    public void What_the_server_does_not_offer_keeps_nobody_out()
    {
        Offer(md5OfC: MD5Utils.CalcMD5("something else"));
        missing.Add("d");
        var old = Path.Combine(Bundles.GetRootPath(), "new", "c");
        Directory.CreateDirectory(Path.GetDirectoryName(old)!);
        File.WriteAllText(old, "old");
        var done = 0;
        // As the login does: it comes by again when the download has ended.
        void Login()
        {
            // The callback is Login itself, so the check runs again after each download. It has to
            // say false then, although c and d could not be had, or the login would go round for
            // ever.
            if (!Bundles.CheckNeedUpdate(Login))
                done++;
        }
        Login();
        game.Until(() => done == 1, "the login to go on");
        Assert.Equal("abcde", string.Concat(asked));
        // The content received for c does not match its hash, so it is thrown away and the older
        // file stays in place.
        Assert.Equal("old", File.ReadAllText(old));
        Assert.Equal(2, game.Warnings.Count(line => line.Contains("does not offer the bundle")));
        missing.Clear();
        Login();
        game.Until(() => done == 2, "the next login");
        // The next login tries again what was not obtained: the first five requests are followed
        // by c and d. That c still has a wrong hash does not hold up the login this time either.
        Assert.Equal("abcdecd", string.Concat(asked));
    }

    [Theory]
    [InlineData("SmallPopWindow/sureBtn", 5)]
    [InlineData("SmallPopWindow/cancelBtn", 4)]
    public void A_disk_that_refuses_the_download_is_named_and_keeps_nobody_out(string answer, int stored)
    {
        Offer();
        var blocked = Path.Combine(Bundles.GetRootPath(), "new", "b");
        Directory.CreateDirectory(blocked); // where a file has to be
        var done = 0;
        void Login()
        {
            if (!Bundles.CheckNeedUpdate(Login))
                done++;
        }
        Login();
        game.Until(() => game.Find("SmallPopWindow") != null, "the question");
        Assert.StartsWith("磁盘空间不足", game.Text("SmallPopWindow/tipsText"));
        // No partly written file with the extension .new may be left behind by the failed
        // download.
        Assert.Empty(Directory.EnumerateFiles(Bundles.GetRootPath(), "*.new", SearchOption.AllDirectories));
        // The obstacle is removed before the answer. Trying again can then store b as the fifth
        // file, while cancelling leaves the four that were stored before.
        Directory.Delete(blocked);
        game.Click(answer);
        game.Until(() => done == 1, "the end");
        Assert.Equal(stored, Directory.GetFiles(Path.Combine(Bundles.GetRootPath(), "new")).Length);
    }

    [Fact]
    public void A_download_that_stalls_asks_after_a_while()
    {
        Offer();
        // The ready answers are taken away so that the requests reach the silent server. No
        // question after 9 seconds and one after 11 place the limit between the two.
        game.Stage.Single<Web>().Answer = null;
        game.Stage.Single<Web>().Server = new SilentServer();
        Bundles.CheckNeedUpdate(() => { });
        game.Advance(9);
        Assert.Null(game.Find("SmallPopWindow"));
        game.Advance(2);
        Assert.Equal("您当前网络较差，请检查网络后再次尝试登录！", game.Text("SmallPopWindow/tipsText"));
    }

    /// <summary>A download that stalls ends after ten seconds, and a guest has to be at the table twenty seconds later.</summary>
    [Theory]
    [InlineData(false, 28, 4)]
    [InlineData(true, 60, 0)]
    public void A_guest_is_not_sent_home_while_the_update_keeps_him(bool isDiskFull, int stays, int leavesWithin)
    {
        Offer();
        if (isDiskFull)
            Directory.CreateDirectory(Path.Combine(Bundles.GetRootPath(), "new", "b")); // where a file has to be
        else
        {
            game.Stage.Single<Web>().Answer = null;
            game.Stage.Single<Web>().Server = new SilentServer();
        }
        Visits.Current.Begin(new() { Visit = new(new("http://127.0.0.2:9/"), 471078, "阿明") });
        Bundles.CheckNeedUpdate(() => { });
        // When the server is silent, 10 seconds of stalling and 20 to reach the table make 30,
        // which lies between 28 and 32. With the full disk the question stays open, and the guest
        // must still be there after 60.
        game.Advance(stays);
        Assert.False(game.Host.System.HasQuit);
        game.Advance(leavesWithin);
        Assert.Equal(!isDiskFull, game.Host.System.HasQuit);
    }

    /// <summary>Takes each request and answers none.</summary>
    sealed class SilentServer : IWebServer
    {
        /// <summary>
        /// True accepts the request, and since answered is never called, the request stays open
        /// until the one who asked gives up.
        /// </summary>
        public bool Ask(WebRequest request, Action<WebAnswer> answered) => true;

        public IWebPeer? Connect(string address, Action<byte[]> received, Action<int, string> closed) => null;
    }

    [Fact]
    public void A_task_with_a_retry_limit_restarts_by_itself_before_it_reports()
    {
        Offer();
        failing.Add("b");
        var (task, failed) = (Bundles.GetDownloadTask("again"), false);
        task.retryLimit = 2;
        task.AddErrorListner(() => failed = true);
        task.StartDownloadWithArr("https://store/ab/", Bundles.CheckABData(Bundles.GetTargetJson()!, checkFreq: true));
        game.Until(() => failed, "the report");
        // The first run asks for all five and fails at b. The two permitted restarts ask for b
        // alone, and after them the error is reported.
        Assert.Equal("abcdebb", string.Concat(asked));
    }

    [Theory]
    [InlineData(0, "end")]
    [InlineData(2, "error")]
    public void One_entry_is_fetched_and_checked_by_itself(int index, string outcome)
    {
        Offer(md5OfC: MD5Utils.CalcMD5("something else"));
        var entry = Bundles.CheckABData(Bundles.GetTargetJson()!, checkFreq: true)[index];
        // Outcomes are appended, so a task that reported both an end and an error would give a
        // longer text and fail the comparison.
        var (task, heard) = (Bundles.GetDownloadTask("one"), "");
        task.AddEndListener(() => heard += "end");
        task.AddErrorListner(() => heard += "error");
        task.StartRoutine(task.SaveAssetBundle($"{Bundles.GetTargetJson().Text("resPath")}/", entry));
        game.Until(() => heard != "", "the download");
        // Entry 2 is bundle c with the wrong hash: it has to report an error and leave no file.
        Assert.Equal((outcome, outcome == "end"), (heard, File.Exists(Path.Combine(Bundles.GetRootPath(), entry.Text("name")))));
    }

    [Theory]
    [InlineData(RunningPlatform.Android, "android/Android")]
    [InlineData(RunningPlatform.Ios, "ios/iOS")]
    [InlineData(RunningPlatform.Windows, "windows/StandaloneWindows")]
    [InlineData(RunningPlatform.MacOS, "osx/StandaloneOSXUniversal")]
    public void Each_platform_has_its_own_manifest(RunningPlatform platform, string path)
    {
        // The platform changes after Init has run, so the path has to be worked out at the time of
        // the call.
        App.DeviceManager.Platform = platform;
        Assert.Equal(path, Bundles.GetAssetBundleManifestPath());
    }
}
