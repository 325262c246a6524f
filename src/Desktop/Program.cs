using Lumora.Desktop;
using Lumora.Desktop.Machine;
using Lumora.Engine;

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

try
{
    using var window = new GameWindow("Lumora", options.Size);
    using var stage = new Stage(new DesktopMachine(options.Profile));
    window.Run(stage);
    return 0;
}
catch (Exception e) when (e is PlatformNotSupportedException or IOException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
