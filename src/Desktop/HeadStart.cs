using System.Runtime.CompilerServices;
using Google.Protobuf;
using Lumora.Client.Framework;
using Lumora.Client.Login;
using Lumora.Client.Net;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;
using Lumora.Engine.World;
using Lumora.TableServer;
using Protocol;

namespace Lumora.Desktop;

/// <summary>
/// The start-up work that runs on other threads: the local server's start, and a first run of code that the game would otherwise
/// wait for, since code is loaded and compiled when it is first used.
/// </summary>
public static class HeadStart
{
    /// <summary>Starts the local server; call it before the window opens.</summary>
    public static Task<GameServer> Begin(ServerOptions options) =>
        Task.Run(async () =>
        {
            var server = await GameServer.Start(options);
            // A foreground thread, because the program must not end while it is in native code.
            new Thread(WarmLoginScreen) { Name = "warm-up", IsBackground = false }.Start();
            return server;
        });

    /// <summary>Prepares the login's requests once the first picture is shown; any earlier, that would delay it on a busy machine.</summary>
    public static void WarmAfterFirstPicture(GameWindow window) => window.FirstPictureShown += () => Task.Run(WarmParsers);

    /// <summary>Reads the login screen on a throwaway stage. Nothing is instantiated, so no game code runs.</summary>
    static void WarmLoginScreen()
    {
        try
        {
            using var stage = new Stage(new HeadlessHost(WorldFiles.Root, Path.GetTempPath()));
            Templates.Get(SceneName.LoadingScene);
            stage.Single<FlatWorld>().Art.Scene("login").Dispose();
        }
        catch (Exception e) when (e is not OutOfMemoryException) { } // the game reads the same files and reports their faults
    }

    static void WarmParsers()
    {
        RuntimeHelpers.RunClassConstructor(typeof(PbMessage).TypeHandle);
        PbMessage.Parser.ParseFrom(new PbMessage { ReqCmd = "warm" }.ToByteArray());
        Json.Parse<BaseHttpResponse<BeanResHttpLogin>>("""{"code":0,"data":{}}""");
        Json.Parse<BaseHttpResponse<BeanResGetServer>>("""{"code":0,"data":{}}""");
    }
}
