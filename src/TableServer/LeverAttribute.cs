namespace Lumora.TableServer;

/// <summary>
/// Makes a method <c>void Name(LeverCommand command)</c> of a feature a test control for scripts (a "lever"). It runs on the loop, in a
/// transaction. Levers exist in debug runs only.
/// </summary>
/// <param name="usage">Its name and arguments, the optional ones in brackets: "fail path fault [times]". Other arguments are refused.</param>
/// <param name="help">What it does, for the help page.</param>
[AttributeUsage(AttributeTargets.Method)]
sealed class LeverAttribute(string usage, string help) : Attribute
{
    readonly string[] words = usage.Split(' ');

    public string Usage => usage;
    public string Help => help;
    public string Name => words[0];

    public bool Takes(string argument) => argument is "lever" or "uid" || words.Skip(1).Any(word => word.Trim('[', ']') == argument);
}
