using Lumora.Tool;

/// <summary>
/// Plays a script inside the program that ./play publishes, on its optimised assemblies and in its window:
/// <c>DOTNET_STARTUP_HOOKS=…/Lumora.Tool.dll dotnet …/Lumora.Desktop.dll tour --window</c>. The runtime wants this name and no namespace.
/// </summary>
static class StartupHook
{
    public static void Initialize()
    {
        var words = Environment.GetCommandLineArgs()[1..];
        Environment.Exit(words is ["bench", .. var part] ? Bench(part) : DriveCommand.Run(new(words)));
    }

    static int Bench(string[] part)
    {
        try
        {
            return BenchCommand.Run(new(part));
        }
        catch (Exception e) when (e is ArgumentException or IOException or PlatformNotSupportedException)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }
}
