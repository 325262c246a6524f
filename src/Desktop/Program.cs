using Lumora.Client;
using Lumora.Desktop;
using Lumora.Desktop.Host;
using Lumora.Desktop.Machine;
using Lumora.Engine;
using Lumora.TableServer;

Options options;
try
{
    options = Options.Parse(args);
}
catch (ArgumentException e)
{
    Console.Error.WriteLine($"{e.Message} ./play --help lists the options.");
    return 2;
}

Task<GameServer>? starting = null;
try
{
    // The server in the box gets ready while the window opens.
    if (options.Server == null)
        starting = HeadStart.Begin(
            new() { DataFolder = Path.Combine(DesktopMachine.FolderOf(options.Profile), "server"), Debug = options.Debug }
        );
    using var window = new GameWindow("翠岭广东麻将", options.Size);
    using var stage = new Stage(new DesktopMachine(options.Profile));
    if (options.Debug)
        Templates.Watch();
    var host = new DesktopHost(options.Debug);
    if (options.Link != null)
        host.OpenLink(options.Link);
    GameStart.Begin((options.Server ?? starting!.GetAwaiter().GetResult().BaseAddress).ToString());
    window.Run(stage);
    GameWindow.Leave(stage);
    return 0;
}
catch (Exception e) when (e is PlatformNotSupportedException or IOException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
finally
{
    if (starting is { IsCompletedSuccessfully: true })
        starting.Result.DisposeAsync().AsTask().Wait();
}
