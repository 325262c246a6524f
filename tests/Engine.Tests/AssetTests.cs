/*
 * Exercises what the engine stores and loads, from preferences, secrets and bundles to web
 * requests and web lines, on a headless stage with a temporary folder for the player's files.
 * Start builds host and stage; Restart ends the stage and builds both anew on the same folder,
 * which is how tests see what reached the disk. Results of requests and loads arrive while stage
 * frames run, so tests wait with Until, which keeps running them. Web tests talk to a listener on
 * the loopback address, to a function set as Answer, or to Box, a server inside the process.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Engine.Tests;

public sealed class AssetTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("assets").FullName;
    HeadlessHost host = null!;
    Stage stage = null!;

    public AssetTests() => Start();

    public void Dispose()
    {
        stage.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// A new host brings a new log as well, so tests that count log lines see only those since the
    /// last Start.
    /// </summary>
    void Start()
    {
        host = new(Path.Combine(TemplateTests.Root(), "assets"), folder);
        stage = TestStage.Create(host);
    }

    void Restart()
    {
        stage.Dispose();
        Start();
    }

    /// <summary>A file of some kilobytes can hold a gigabyte of one colour.</summary>
    [Theory]
    [InlineData(2048, true)]
    [InlineData(2049, false)]
    public async Task A_picture_from_the_web_is_decoded_up_to_a_size(int height, bool isDecoded)
    {
        // Both heights sit at the limit: 2048 by 2048 is 4,194,304 pixels and is decoded, while
        // one row more gives null.
        using var bitmap = new SKBitmap(2048, height, SKColorType.Gray8, SKAlphaType.Opaque);
        using var file = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        var decoding = Pictures.Decode(file.ToArray());
        Until(() => decoding.IsCompleted);
        using var picture = await decoding;
        Assert.Equal(isDecoded, picture != null);
    }

    /// <summary>Any game in the network may show one.</summary>
    [Fact]
    public async Task A_certificate_cannot_have_the_game_load_from_other_addresses()
    {
        using TcpListener server = new(IPAddress.Loopback, 0),
            other = new(IPAddress.Loopback, 0);
        server.Start();
        other.Start();
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=game", key, HashAlgorithmName.SHA256);
        // The certificate names an issuer that is not sent along and an address where it could be
        // had. Building its chain with downloads allowed would lead to the other listener, where a
        // connection shows as pending even though nobody accepts it.
        request.CertificateExtensions.Add(new X509AuthorityInformationAccessExtension(null, [$"http://{other.LocalEndpoint}/issuer"]));
        var (from, until) = (DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(130));
        using var issued = request.Create(new("CN=issuer"), X509SignatureGenerator.CreateForECDsa(key), from, until, [1]);
        using var certificate = issued.CopyWithPrivateKey(key);
        // This has to proceed without stage frames, because accepting and the handshake below
        // block the test's thread.
        var asking = KnownServers.AskForKey(new($"http://{server.LocalEndpoint}"), TimeSpan.FromSeconds(60));
        using var stream = new SslStream(server.AcceptTcpClient().GetStream());
        // Offline keeps the server's own side from fetching the issuer, which would also reach the
        // other listener.
        stream.AuthenticateAsServer(
            new SslServerAuthenticationOptions
            {
                ServerCertificateContext = SslStreamCertificateContext.Create(certificate, null, offline: true),
            }
        );
        Until(() => asking.IsCompleted);
        Assert.NotEmpty((await asking)!);
        Assert.False(other.Pending());
    }

    /// <summary>
    /// Checks first, so no frame runs if done already holds. Each round gives the stage 0.02 s and
    /// then sleeps 5 ms, so stage time and real time differ; the 60 s of patience are real time.
    /// </summary>
    void Until(Func<bool> done)
    {
        for (var patience = Stopwatch.StartNew(); !done(); Thread.Sleep(5))
        {
            Assert.True(patience.Elapsed.TotalSeconds < 60, "it takes too long");
            stage.Frame(0.02f);
            stage.EndFrame();
        }
    }

    /// <summary>
    /// Asked of the stage each time, because Restart replaces the stage and its preferences with
    /// it.
    /// </summary>
    Preferences Prefs => stage.Single<Preferences>();

    [Fact]
    public void Preferences_keep_their_types_over_a_restart()
    {
        Prefs.SetString("text", "麻将 \"1\"");
        Prefs.SetInt("int", -3);
        Prefs.SetFloat("float", 2);
        Prefs.SetInt("gone", 1);
        Prefs.Delete("gone");
        Restart();
        Assert.Equal(
            ("麻将 \"1\"", -3, 2f, false),
            (Prefs.GetString("text"), Prefs.GetInt("int"), Prefs.GetFloat("float"), Prefs.Has("gone"))
        );
        // A value of another type counts as absent: the text read as an int gives the default 7,
        // and so does the int -3 read as a float.
        Assert.Equal((7, 7f), (Prefs.GetInt("text", 7), Prefs.GetFloat("int", 7)));
    }

    [Fact]
    public void A_disk_that_takes_nothing_costs_no_old_value_and_is_said_once()
    {
        Prefs.SetInt("coins", 1);
        Prefs.Flush();
        // A folder with something in it takes the name of the file that is written first, so both
        // flushes below fail while preferences.json stays as it was.
        var blocked = Path.Combine(folder, "preferences.json.new");
        Directory.CreateDirectory(Path.Combine(blocked, "in the way")); // the second file cannot be written
        Prefs.SetInt("coins", 2);
        Prefs.Flush();
        Prefs.SetInt("coins", 3);
        Prefs.Flush();
        // Memory goes on with the newest value, 3, while the file keeps 1. Two failed flushes make
        // one log line.
        Assert.Equal(3, Prefs.GetInt("coins"));
        stage.Frame(0.02f);
        Assert.Contains("cannot be written", Assert.Single(((LogList)host.Log).Lines).Text);
        Directory.Delete(blocked, recursive: true);
        var before = File.ReadAllText(Path.Combine(folder, "preferences.json"));
        Assert.Contains("\"coins\": 1", before);
        Prefs.SetInt("coins", 4);
        // No Flush comes before this: a value that was only set must still be on disk for the next
        // stage.
        Restart();
        Assert.Equal(4, Prefs.GetInt("coins"));
    }

    [Fact]
    public void Damaged_preferences_are_put_aside()
    {
        foreach (var kept in new[] { "preferences.json.damaged", "preferences.json.damaged2" })
        {
            Restart();
            // Written after Restart but before Prefs is first asked for, which works because the
            // file is not read earlier. The second round finds .damaged taken and goes on to
            // .damaged2.
            File.WriteAllText(Path.Combine(folder, "preferences.json"), "{\"a\": 1, ");
            Assert.False(Prefs.Has("a"));
            Assert.True(File.Exists(Path.Combine(folder, kept)));
            Assert.Contains($"kept as {kept}:", Assert.Single(((LogList)host.Log).Lines).Text);
        }
    }

    [Fact]
    public void Secrets_are_unreadable_on_disk_and_open_only_with_their_key()
    {
        stage.Single<ProtectedStore>().Set("session", "s3cret-token");
        Restart();
        Assert.Equal("s3cret-token", stage.Single<ProtectedStore>().Get("session"));
        foreach (var file in Directory.GetFiles(folder))
        {
            // Latin1 turns each byte into one character, so the search works on binary files too.
            Assert.DoesNotContain("s3cret", Encoding.Latin1.GetString(File.ReadAllBytes(file)));
            if (!OperatingSystem.IsWindows())
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }
        // The key is kept twice, so both files go. The stored session can then no longer be read,
        // and Damage says Lost.
        File.Delete(Path.Combine(folder, "secrets.key"));
        File.Delete(Path.Combine(folder, "secrets.key.good"));
        Restart();
        Assert.False(stage.Single<ProtectedStore>().Has("session"));
        Assert.Equal(StoreDamage.Lost, stage.Single<ProtectedStore>().Damage);
    }

    /// <summary>It kept no copies. Never change these contents: players still have such files.</summary>
    [Fact]
    public void Files_of_the_first_version_are_read()
    {
        // The stage ends before the files are put in place, so it cannot write over them. That is
        // why Start follows and not Restart, which would dispose the stage again.
        stage.Dispose();
        File.WriteAllText(Path.Combine(folder, "preferences.json"), """{ "MusicOnBool": "True", "volume": 0.5, "rounds": 12 }""");
        // This key belongs to the secrets.bin written below; changing one without the other makes
        // the stored identity unreadable.
        File.WriteAllBytes(Path.Combine(folder, "secrets.key"), [.. Enumerable.Range(0, 32).Select(i => (byte)i)]);
        File.WriteAllBytes(
            Path.Combine(folder, "secrets.bin"),
            Convert.FromBase64String("AQIDBAUGBwgJCgsMCHePiXpCGG/a+ROJeLuZQH7IMrqf4N7vKMcNM3lnkwp4YdHPpV5k8JdowR3/1BWh4YK5og==")
        );
        Start();
        Assert.Equal(("True", 0.5f, 12), (Prefs.GetString("MusicOnBool"), Prefs.GetFloat("volume"), Prefs.GetInt("rounds")));
        var store = stage.Single<ProtectedStore>();
        // No .good twins exist here, and that alone must not be reported as damage.
        Assert.Equal(("0123456789abcdef", StoreDamage.None), (store.Get("host.identity"), store.Damage));
    }

    [Theory]
    [InlineData("secrets.bin", StoreDamage.Restored), InlineData("secrets.key", StoreDamage.Restored)]
    [InlineData("secrets.bin.good", StoreDamage.None), InlineData("secrets.key.good", StoreDamage.None)]
    public void A_damaged_file_of_secrets_is_kept_and_replaced_by_its_twin(string name, StoreDamage reported)
    {
        var file = Path.Combine(folder, name);
        stage.Single<ProtectedStore>().Set("identity", "me");
        // The second round shows that the first repair held: new damage is survived again and kept
        // under the next name, such as secrets.bin.damaged2. Restored is reported when the main
        // file was hit; a broken .good copy is replaced while Damage stays None.
        foreach (var (kept, letter) in new[] { (".damaged", 'a'), (".damaged2", 'b') })
        {
            Restart();
            // These 32 letters are as long as the key in the test above, so length alone does not
            // give away a damaged secrets.key.
            File.WriteAllText(file, new string(letter, 32));
            var store = stage.Single<ProtectedStore>();
            Assert.Equal(("me", reported), (store.Get("identity"), store.Damage));
            Assert.Equal(new string(letter, 32), File.ReadAllText(file + kept));
        }
        Restart();
        Assert.Equal(StoreDamage.None, stage.Single<ProtectedStore>().Damage);
    }

    [Fact]
    public void A_secret_that_the_disk_refuses_is_not_reported_as_stored()
    {
        var obstacle = Directory.CreateDirectory(Path.Combine(folder, "secrets.bin.new"));
        var store = stage.Single<ProtectedStore>();
        store.Set("identity", "me");
        Assert.False(store.IsStored("identity"));
        obstacle.Delete();
        // Set is not called again, so the store itself has to make another attempt to write.
        Assert.True(store.IsStored("identity"));
    }

    [Fact]
    public void Bundles_hold_parts_and_links_and_end_with_what_they_brought()
    {
        var pixel = Convert.FromBase64String(
            "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=="
        );
        var file = Path.Combine(folder, "carnival");
        File.WriteAllBytes(
            file,
            Bundle.Pack(
                [("note.txt", "你好"u8.ToArray()), ("dot.png", pixel), ("Row.xml", "<Object width='40'/>"u8.ToArray())],
                "audio/Hall*"
            )
        );
        var bundle = Bundle.Open(file)!;
        // Parts are found by the last piece of the name, without extension and regardless of case:
        // File/Note finds note.txt.
        Assert.Equal("你好", bundle.Load<string>("File/Note"));
        var dot = bundle.Load<Texture>("Prefabs/dot")!;
        Assert.Equal(1, dot.Width);
        Assert.Equal(40, bundle.Load<Template>("Prefabs/Row")!.Instantiate().Transform.Width);
        // This sound is linked, not packed: audio/Hall* matches HallBgm among the assets, while
        // GameBgm stays out of reach.
        Assert.EndsWith("HallBgm.ogg", bundle.Load<SoundClip>("Audio/HallBgm")!.File);
        Assert.Null(bundle.Load<SoundClip>("Audio/GameBgm"));
        var loading = bundle.LoadAsync<string>("note");
        Assert.False(loading.Done);
        Until(() => loading.Done);
        Assert.Equal("你好", loading.Asset);
        bundle.Unload();
        Assert.Null(bundle.Load<string>("note"));

        var opening = Bundle.OpenAsync(file);
        Assert.False(opening.Done);
        Until(() => opening.Done);
        Assert.NotNull(opening.Bundle);
        var missing = Bundle.OpenAsync(file + "-missing");
        Until(() => missing.Done);
        Assert.Null(missing.Bundle);
        // Without its last 8 bytes the bundle is refused as a whole, with null and not with an
        // exception.
        Assert.Null(Bundle.Open(File.ReadAllBytes(file)[..^8], "cut"));
    }

    [Fact]
    public void Every_bundle_of_the_game_is_a_file_and_its_needs_are_listed()
    {
        var root = Path.Combine(host.AssetsFolder, "android");
        var manifest = BundleManifest.Of(Bundle.Open(Path.Combine(root, "Android"))!)!;
        // The number has to follow when a bundle is added to the assets or removed from them.
        Assert.Equal(87, manifest.Bundles.Count);
        Assert.All(manifest.Bundles, name => Assert.NotNull(Bundle.Open(Path.Combine(root, name))));
        Assert.All(manifest.Bundles, name => Assert.Empty(manifest.NeedsOf(name).Except(manifest.Bundles)));
        Assert.Equal(manifest.NeedsOf("window/carnival"), manifest.NeedsOf("Window/CARNIVAL"));
    }

    [Fact]
    public void Web_answers_tell_network_from_server_and_come_with_a_frame()
    {
        using var server = new HttpListener();
        var port = FreePort();
        server.Prefixes.Add($"http://127.0.0.1:{port}/");
        server.Start();
        var serving = new Thread(() => Serve(server));
        serving.Start();
        var address = $"http://127.0.0.1:{port}";

        // Even a fast answer must not show before a frame has run, so Done is still false right
        // after Send.
        WebRequest Done(WebRequest request)
        {
            request.Send();
            Assert.False(request.Done);
            Until(() => request.Done);
            return request;
        }

        var echoed = Done(WebRequest.Post(address + "/echo", "{\"a\":1}"));
        Assert.Equal((WebFault.None, 200, "{\"a\":1}", "7"), (echoed.Fault, echoed.Status, echoed.Text, echoed.Header("content-length")));
        var missing = Done(WebRequest.Get(address + "/missing"));
        // A redirect is not followed: the 302 comes back with the fault Http, just as the 404
        // does.
        var away = Done(WebRequest.Get(address + "/away"));
        Assert.Equal((WebFault.Http, 404, WebFault.Http, 302), (missing.Fault, missing.Status, away.Fault, away.Status));
        Assert.Equal(WebFault.TimedOut, Done(WebRequest.Get(address + "/slow").WithTimeOut(0.1f)).Fault);
        var stopped = WebRequest.Get(address + "/slow").Send();
        stopped.Abort();
        Until(() => stopped.Done);
        Assert.Equal(WebFault.Aborted, stopped.Fault);
        // Stop makes GetContext throw in Serve, which ends its thread. After Join nobody listens
        // any more, and the next request fails with Network.
        server.Stop();
        serving.Join();
        Assert.Equal(WebFault.Network, Done(WebRequest.Get(address + "/echo")).Fault);
        Assert.Equal(0, stage.Single<Web>().Pending);
    }

    [Fact]
    public void Files_answer_from_the_players_folder_only()
    {
        File.WriteAllText(Path.Combine(folder, "cached"), "picture");
        var own = WebRequest.Get("file://" + Path.Combine(folder, "cached")).Send();
        // Two steps up from a folder in /tmp lead to /etc/hostname, which many Linux systems have,
        // so the 404 there is for leaving the folder and not for a missing file.
        var others = WebRequest.Get("file://" + Path.Combine(folder, "..", "..", "etc", "hostname")).Send();
        Until(() => own.Done && others.Done);
        Assert.Equal(("picture", 404), (own.Text, others.Status));
    }

    [Fact]
    public void A_test_answers_in_the_webs_place()
    {
        var asked = new List<string>();
        stage.Single<Web>().Answer = request =>
        {
            asked.Add(request.Url);
            return request.Url.EndsWith('1') ? WebAnswer.Of("one") : WebAnswer.Offline;
        };
        var told = "";
        WebRequest.Get("http://game/1").Send().Then(r => told += r.Text);
        WebRequest.Get("http://game/2").Send().Then(r => told += r.Fault);
        Assert.Equal("", told);
        // The wait ends after the first frame that changes told, so both answers have to arrive in
        // that frame, in the order of sending.
        Until(() => told != "");
        Assert.Equal("oneNetwork", told);
    }

    sealed class Box(Stage stage) : IWebServer, IWebPeer
    {
        Action<byte[]>? say;
        public bool Closed { get; private set; }

        public bool Ask(WebRequest request, Action<WebAnswer> answered)
        {
            if (request.Url != "http://box/silent")
                stage.Post(() => answered(WebAnswer.Of("box")));
            return true;
        }

        public IWebPeer? Connect(string address, Action<byte[]> received, Action<int, string> closed)
        {
            say = received;
            return address == "ws://box" ? this : null;
        }

        /// <summary>
        /// Answers with the frame doubled, so 2 bytes come back as 4 and cannot be mistaken for
        /// what was sent.
        /// </summary>
        public void Receive(byte[] frame) => say!([.. frame, .. frame]);

        public void Close() => Closed = true;
    }

    [Fact]
    public void A_server_in_the_box_keeps_the_stages_time()
    {
        var box = new Box(stage);
        stage.Single<Web>().Server = box;
        var (answered, late) = (WebRequest.Get("http://box/1").Send(), WebRequest.Get("http://box/silent").WithTimeOut(60).Send());
        // 65 frames of 1 s pass in far less real time, so the limit of 60 s can run out only on
        // the stage's clock.
        for (var i = 0; i < 65; i++)
        {
            stage.Frame(1);
            stage.EndFrame();
        }
        Assert.Equal(("box", WebFault.TimedOut), (answered.Text, late.Fault));

        var heard = new List<string>();
        WebLine Line(string address)
        {
            var line = new WebLine(address);
            line.Opened += _ => heard.Add("open");
            line.Received += (_, frame) => heard.Add($"{frame.Length}");
            line.Failed += (_, status, _) => heard.Add($"failed {status}");
            line.Open();
            // For the second line this holds at once, since heard already has the failure of the
            // first. Hence the separate wait for IsOpen below.
            Until(() => heard.Count > 0);
            return line;
        }
        Line("ws://nobody");
        var open = Line("ws://box");
        Until(() => open.IsOpen);
        open.Send([1, 2]);
        Until(() => heard.Count == 3);
        open.Close();
        Assert.Equal(["failed 0", "open", "4"], heard);
        Assert.True(box.Closed);
    }

    [Fact]
    public void A_line_to_the_web_opens_echoes_and_tells_why_it_ends()
    {
        using var server = new HttpListener();
        var port = FreePort();
        server.Prefixes.Add($"http://127.0.0.1:{port}/");
        server.Start();
        var serving = Task.Run(async () =>
        {
            var refused = await server.GetContextAsync();
            refused.Response.StatusCode = 503;
            refused.Response.Close();
            var socket = (await (await server.GetContextAsync()).AcceptWebSocketAsync(null)).WebSocket;
            var part = new byte[100_000];
            var count = 0;
            // A message can arrive in pieces, so count moves the write position on until 70,000
            // bytes are there. They go back as one message, which the line has to deliver as one
            // frame.
            while (count < 70_000)
                count += (await socket.ReceiveAsync(part.AsMemory(count), default)).Count;
            await socket.SendAsync(part.AsMemory(0, count), System.Net.WebSockets.WebSocketMessageType.Binary, true, default);
            await socket.CloseAsync((System.Net.WebSockets.WebSocketCloseStatus)4001, "enough", default);
        });
        var heard = new List<string>();
        for (var i = 0; i < 2; i++)
        {
            var line = new WebLine($"ws://127.0.0.1:{port}/");
            line.Opened += l => l.Send(new byte[70_000]);
            line.Received += (_, frame) => heard.Add($"{frame.Length}");
            line.Failed += (_, status, _) => heard.Add($"failed {status}");
            line.Closed += (l, code, reason) => heard.Add($"{code} {reason} {l.IsOpen}");
            line.Open();
            Until(() => heard.Count == (i == 0 ? 1 : 3));
        }
        Assert.Equal(["failed 503", "70000", "4001 enough False"], heard);
    }

    /// <summary>
    /// Port 0 lets the system choose. The probe closes on return, so that HttpListener, whose
    /// prefix needs a definite number, can take the port.
    /// </summary>
    static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    static void Serve(HttpListener server)
    {
        try
        {
            while (true)
            {
                var call = server.GetContext();
                switch (call.Request.Url!.AbsolutePath)
                {
                    case "/echo":
                        var body = new MemoryStream();
                        // The body is read in full first, because its length has to be set before
                        // anything is written.
                        call.Request.InputStream.CopyTo(body);
                        call.Response.ContentLength64 = body.Length;
                        call.Response.OutputStream.Write(body.ToArray());
                        break;
                    case "/away":
                        call.Response.StatusCode = 302;
                        call.Response.RedirectLocation = "/echo";
                        break;
                    case "/slow":
                        continue; // no answer
                    default:
                        call.Response.StatusCode = 404;
                        break;
                }
                // Sends the answer off. The slow address skips this, so its client waits until it
                // times out or aborts.
                call.Response.Close();
            }
        }
        catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { }
    }
}
