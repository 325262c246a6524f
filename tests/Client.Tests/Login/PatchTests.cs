/*
 * Takes the login through missing, damaged, unfitting and cached patches, and hands PatchLoader
 * assemblies and methods that it must refuse. The login tests share one pattern: Signed makes a
 * file, SetKey gives the client the public key, Offer lays the file where the server serves it,
 * and the login then runs to the hall. Silent stands in front of the game's server where a
 * download has to hang. The loader tests redirect methods for the whole process, so a replacement
 * made here outlasts the code that applied it.
 */
using System.Reflection;
using System.Security.Cryptography;

[assembly: PatchFor("an older build")]

namespace Lumora.Client.Tests.Login;

/// <summary>The login's patch step and the loader. A patch at work in the published program is tested end to end.</summary>
[Collection("alone")] // see PatchLoader.Prepare
public sealed class PatchTests : IDisposable
{
    readonly ECDsa key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
    readonly FreshStart start = new();

    OnlineGame Game => start.Game;
    /// <summary>
    /// The client's own copy of version 7. Offer and Silent use the same number, so the three have
    /// to change together.
    /// </summary>
    string Cached => Path.Combine(start.Data, "UpdateCache", "7");

    public void Dispose()
    {
        start.Dispose();
        key.Dispose();
    }

    void SetKey() => Game.Stage.Single<ClientSettings>().PatchPublicKey = PatchFile.PublicKeyOf(key);

    /// <summary>Signed, but no patch for this build.</summary>
    byte[] Signed() => PatchFile.Sign(File.ReadAllBytes(typeof(FactAttribute).Assembly.Location), key);

    static void Put(string file, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, content);
    }

    void Offer(byte[] file) => Put(Path.Combine(start.Data, "server", "patches", "7"), file);

    /// <summary>
    /// The number counts requests for the patch file, and kept tells whether the cache holds it
    /// after the login. A validly signed file stays although its build does not fit, which spares
    /// the next login a download: compare "other build" with 1 and "cached" with 0. A damaged
    /// cached file is removed, and the same login asks for no other.
    /// </summary>
    [Theory]
    [InlineData("no key", 0, false)]
    [InlineData("bad signature", 1, false)]
    [InlineData("other build", 1, true)]
    [InlineData("damaged cache", 0, false)]
    [InlineData("cached", 0, true)]
    public void Only_a_signed_patch_is_kept_and_the_login_goes_on(string trouble, int downloads, bool kept)
    {
        var file = Signed();
        // One bit flipped after the signing is enough to make the check fail.
        if (trouble is "bad signature" or "damaged cache")
            file[^1] ^= 1;
        if (trouble != "no key")
            SetKey();
        if (trouble is "damaged cache" or "cached")
            Put(Cached, file);
        Offer(file);
        start.TickAndClick();
        start.UntilHall();
        Assert.Equal(downloads, Game.Road.Asked.Count(asked => asked.What.EndsWith("patches/7", StringComparison.Ordinal)));
        Assert.Equal(kept, File.Exists(Cached));
        // The warning about the build comes with an accepted signature, so it has the same value
        // as kept in each row.
        Assert.Equal(kept, Game.Warnings.Any(line => line.Contains("for the build")));
        Assert.Null(Game.Find("RequstMaskWindow"));
    }

    [Fact]
    public void A_patch_for_another_build_never_enters_the_process()
    {
        // This assembly names another build in its PatchFor attribute, so its own bytes serve as
        // the unfitting patch.
        var own = typeof(PatchTests).Assembly;
        using var loader = new PatchLoader();
        Assert.Contains("an older build", Assert.Throws<InvalidDataException>(() => loader.Load(File.ReadAllBytes(own.Location))).Message);
        // The running tests have loaded this assembly once already; a second one of the same name
        // would mean that the refused bytes got in.
        Assert.Single(AppDomain.CurrentDomain.GetAssemblies(), loaded => loaded.FullName == own.FullName);
    }

    [Theory]
    [InlineData("")]
    [InlineData("..")]
    [InlineData("../preferences.json")]
    [InlineData("a\\b")]
    [InlineData("7\na forged line of the log")]
    public void A_version_that_is_no_file_name_offers_nothing(string version)
    {
        // With a key set, a missing key cannot be what makes CheckPatch return false.
        SetKey();
        Assert.False(UpdateManager.Instance.CheckPatch(Answer(version)));
    }

    [Fact]
    public void A_download_that_never_ends_is_tried_six_times_and_then_the_login_goes_on_without_it()
    {
        SetKey();
        Offer(Signed());
        var silent = new Silent(Game);
        Game.Stage.Single<Web>().Server = silent;
        start.TickAndClick();
        Game.Until(() => Game.Find("ToastWindow") != null, "the toast", 60);
        Assert.Equal("获取更新失败", Game.Text("tipsText"));
        // Six requests have five gaps. Starts at 0, 6, 13, 21, 30 and 40 pair up to 6, 7, 8, 9 and
        // 10; rounding absorbs the length of a frame.
        Assert.Equal([6, 7, 8, 9, 10], silent.Times.Zip(silent.Times.Skip(1), (a, b) => (int)Math.Round(b - a)));
        Assert.Null(Game.Find("RequstMaskWindow"));
        start.UntilHall();
    }

    [Fact]
    public void A_guest_comes_to_the_table_after_a_patch_that_never_arrives()
    {
        start.TickAndClick();
        start.UntilHall(); // where he has agreed to the terms
        Offer(Signed());
        start.Again(isRemote: true, move: new() { Visit = new(Game.Server.BaseAddress, 100015, "阿明") });
        // Key and server belong to the stage of the running game, so they are set after Again.
        SetKey();
        var silent = new Silent(Game);
        Game.Stage.Single<Web>().Server = silent;
        // Quitting ends the wait as well, so the next line can tell a wrong quit from a slow
        // login.
        Game.Until(() => Game.Host.System.HasQuit || App.SceneController.GetCurSceneKey() == SceneConst.Game, "the table", 80);
        Assert.Equal((6, false), (silent.Times.Count, Game.Host.System.HasQuit));
    }

    [Theory]
    [InlineData(nameof(Foreign), "not the client's")]
    [InlineData(nameof(Generic), "generic")]
    [InlineData(nameof(OfGenericClass), "generic")]
    [InlineData(nameof(WrongResult), "there is no")]
    [InlineData(nameof(Again), "twice")]
    public void One_bad_replacement_leaves_nothing_replaced(string bad, string reason)
    {
        using var loader = new PatchLoader();
        // Good stands first, so the bad method turns up after a valid one. A list applied halfway
        // would already return "patched" on the next line.
        Assert.Contains(reason, Assert.Throws<InvalidDataException>(() => loader.Apply([Method(nameof(Good)), Method(bad)])).Message);
        Assert.Equal("", PluginHelper.Instance.GetSchemeData());
        loader.Apply([Method(nameof(Good))]);
        Assert.Equal("patched", PluginHelper.Instance.GetSchemeData());
    }

    /// <summary>
    /// Without these flags GetMethod finds public methods only.
    /// </summary>
    static MethodInfo Method(string name) => typeof(PatchTests).GetMethod(name, BindingFlags.NonPublic | BindingFlags.Static)!;

    // A redirection holds for the whole process, so these replace a method that no other test calls.
    [Replaces(typeof(PluginHelper), nameof(PluginHelper.GetSchemeData))]
    static string Good(PluginHelper helper) => helper.IsAlive() ? "patched" : "";

    [Replaces(typeof(PluginHelper), nameof(PluginHelper.GetSchemeData))]
    static string Again(PluginHelper helper) => "again";

    /// <summary>
    /// GetNotification has no form with an int result, so the result type counts in the search for
    /// the target.
    /// </summary>
    [Replaces(typeof(PluginHelper), nameof(PluginHelper.GetNotification))]
    static int WrongResult(PluginHelper helper) => 0;

    [Replaces(typeof(Templates), nameof(Templates.Has))]
    static bool Foreign(string key) => true;

    [Replaces(typeof(AssetBundleMgr), nameof(AssetBundleMgr.LoadAsset))]
    static string Generic(AssetBundleMgr bundles, string name, string path, string back) => "";

    [Replaces(typeof(MonoSingleton<PluginHelper>), "Init")]
    static void OfGenericClass(MonoSingleton<PluginHelper> helper) { }

    static JsonObject Answer(string version) =>
        new()
        {
            ["data"] = new JsonObject
            {
                ["fvinfo"] = new JsonObject { ["fVersion"] = version, ["abUrl"] = "http://memory/patch" },
            },
        };

    sealed class Silent(OnlineGame game) : IWebServer
    {
        public List<double> Times { get; } = [];

        /// <summary>
        /// True takes the request, but answered is not called for the patch, so that download hangs
        /// until the client gives up. Other requests go on to the game's server, or the login
        /// itself would stop.
        /// </summary>
        public bool Ask(WebRequest request, Action<WebAnswer> answered)
        {
            if (!request.Url.EndsWith("patches/7", StringComparison.Ordinal))
                return game.Road.Ask(request, answered);
            Times.Add(game.Stage.Clock.Time);
            return true;
        }

        public IWebPeer? Connect(string address, Action<byte[]> received, Action<int, string> closed) =>
            game.Road.Connect(address, received, closed);
    }
}
