/*
 * Starts the tool: the first argument picks the command, the rest become its Options, and the
 * command's result is the exit code of the process. No word, or an unknown one, prints the help
 * and counts as success.
 */
using Lumora.Engine;
using Lumora.Engine.Testing;
using Lumora.TableServer;
using Lumora.Tool;
using Lumora.Tool.Monkey;
using Lumora.Tool.Scripts;
using Lumora.Tool.Table;
using Lumora.Tool.Twins;

try
{
    var options = new Options(args.Skip(1));
    return args.FirstOrDefault() switch
    {
        "picture" => PictureCommand.Run(options),
        "gallery" => GalleryCommand.Run(options),
        "drive" => DriveCommand.Run(options),
        "scripts" => ScriptsCommand.Run(options),
        "monkey" => MonkeyCommand.Run(options),
        "twins" => TwinsCommand.Run(options),
        "pairs" => PairsCommand.Run(options),
        "bench" => BenchCommand.Run(options),
        "sprites" => SpritesCommand.Run(options),
        "dress-pictures" => DressPicturesCommand.Run(),
        "sounds" => SoundsCommand.Run(options),
        "bundles" => BundlesCommand.Run(options),
        "patch" => PatchCommand.Run(options),
        "check" => CheckCommand.Run(options),
        "contrast" => ContrastCommand.Run(options),
        "table" => TableCommand.Run(options),
        _ => Help(),
    };
}
catch (Exception e)
    when (e is ArgumentException or TemplateException or IOException or UnauthorizedAccessException or PlatformNotSupportedException)
{
    // The exceptions listed above are shown by their message alone, with exit code 1; any other
    // type ends the process with its stack trace.
    Console.Error.WriteLine(e.Message);
    return 1;
}

// Fills the placeholders of help.txt, which lies beside the program. Indenting after each line
// break keeps inserted lines aligned below the first.
static int Help()
{
    Console.WriteLine(
        File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "help.txt"))
            .Replace("{steps}", (Driver.Steps + "\n" + ScriptClient.Help).Replace("\n", "\n        "))
            .Replace("{levers}", TestControls.Levers.Replace("\n", "\n        "))
            .TrimEnd()
    );
    return 0;
}
