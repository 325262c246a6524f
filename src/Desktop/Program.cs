/*
 * Runs the game from command line to exit code: 2 for bad arguments, 1 for a failed start,
 * otherwise what the session returns. The profile is locked before its settings are read or a
 * local server starts, which keeps a second run off those files. That server starts in the
 * background, and the session receives its task. Cleanup stops the server, frees the lock and
 * lastly restarts the program if wanted.
 */
using Lumora.Client.Framework;
using Lumora.Desktop;
using Lumora.Desktop.Machine;
using Lumora.TableServer;

AppDomain.CurrentDomain.UnhandledException += (_, crash) =>
    FailureMessage.Show((crash.ExceptionObject as Exception)?.Message ?? "", "游戏出错，已经关闭。");

Options options;
try
{
    options = Options.Parse(args);
}
catch (ArgumentException e)
{
    FailureMessage.Tell($"{e.Message} --help lists the options.");
    return 2;
}

// Declared outside the try so that cleanup can reach them; null means the start failed before that
// step.
IDisposable? profileLock = null;
QuitSignals? quitSignals = null;
Task<GameServer>? starting = null;
try
{
    var folder = ProfileFolder.Make(options.Profile);
    profileLock = ProfileFolder.Lock(folder);
    var settings = new SettingsFile(folder);
    if (settings.Client.PatchPublicKey.Length > 0)
        PatchLoader.Prepare();
    var serverLog = new ServerLogRelay();
    // The local server gets ready while the window opens.
    if (options.Serve != null || options.Server == null && !settings.NamesServer)
        starting = HeadStart.Begin(
            new()
            {
                DataFolder = Path.Combine(folder, "server"),
                Debug = options.Debug,
                Serve = options.Serve,
                Log = serverLog.Write,
            }
        );
    // Report a port in use before any window opens.
    if (options.Serve != null)
    {
        foreach (var line in options.TellWayIn(starting!.GetAwaiter().GetResult().OpenAddress))
            Console.WriteLine(line);
        Console.WriteLine("On Windows the line begins with play instead of ./play.");
    }
    using var window = new GameWindow("翠岭广东麻将", options.Size, new WindowMemory(folder));
    using var log = new FileLog(folder);
    serverLog.SendTo(log);
    var session = new GameSession(options, settings, window, log, starting);
    // A log-out must end the game as closing its window does, or the server would not store its last state.
    quitSignals = new QuitSignals(session.Quit);
    return session.Play();
}
catch (ProfileInUseException)
{
    FailureNotice.TellInUse();
    return 1;
}
catch (Exception e) when (e is PlatformNotSupportedException or IOException)
{
    FailureMessage.Tell(e.Message);
    return 1;
}
finally
{
    // Only a finished start has a server to stop; Result would rethrow a failure or block on an
    // unfinished one.
    if (starting is { IsCompletedSuccessfully: true })
        starting.Result.DisposeAsync().AsTask().Wait();
    // The server's data lies inside the locked folder, so the lock outlasts it.
    profileLock?.Dispose();
    quitSignals?.Dispose();
    NextStart.Begin(args);
}
