using Lumora.Client;
using Lumora.Client.Framework;
using Lumora.Client.Platform;
using Lumora.Desktop;
using Lumora.Desktop.Host;
using Lumora.Desktop.Machine;
using Lumora.Engine;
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

IDisposable? profileLock = null;
QuitSignals? quitSignals = null;
Task<GameServer>? starting = null;
try
{
    var folder = DesktopMachine.FolderOf(options.Profile);
    profileLock = ProfileLock.Take(folder);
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
        var address = starting!.GetAwaiter().GetResult().OpenAddress!;
        var profile = address.IsLoopback ? " --profile friend" : "";
        Console.WriteLine($"A friend joins with: ./play --server {address.GetLeftPart(UriPartial.Authority)}{profile}");
        Console.WriteLine("On Windows the line begins with play instead of ./play.");
    }
    using var window = new GameWindow("翠岭广东麻将", options.Size, new WindowMemory(folder));
    var machine = new DesktopMachine(options.Profile);
    // A log-out must end the game as closing its window does, or the server would not store its last state.
    quitSignals = new QuitSignals(machine.System.Quit);
    serverLog.SendTo(machine.Log);
    using var stage = new Stage(machine);
    settings.Apply(stage);
    GlobalConst.IsDebug = options.Debug;
    if (options.Debug)
        Templates.Watch();
    GameServer? ownServer = null;
    try
    {
        if (starting != null)
            ownServer = starting.GetAwaiter().GetResult();
    }
    catch (IOException e)
    {
        machine.Log.Write(LogLevel.Error, e.Message);
        FailureNotice.Tell(window, stage, e);
        return 1;
    }
    var host = new DesktopHost(options.Debug, settings.Host) { Microphone = new Microphone() };
    if (options.Link != null)
        host.OpenLink(options.Link);
    if (ownServer != null)
    {
        host.Cashier = new(ownServer.BaseAddress, ownServer.PaymentToken);
        host.OwnServer = ownServer;
        host.Watch(ownServer);
        HeadStart.WarmAfterFirstPicture(window, ownServer);
    }
    var server = options.Server ?? ownServer?.BaseAddress ?? settings.Server;
    machine.System.IsServerHere = ownServer != null || server?.IsLoopback == true;
    GameStart.Begin(server?.ToString() ?? "", isRemote: ownServer == null);
    window.Run(stage, new ExitQuestion(machine.Input, ownServer).MayClose);
    GameWindow.Leave(stage);
    return 0;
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
    if (starting is { IsCompletedSuccessfully: true })
        starting.Result.DisposeAsync().AsTask().Wait();
    profileLock?.Dispose();
    quitSignals?.Dispose();
    NextStart.Begin(args);
}
