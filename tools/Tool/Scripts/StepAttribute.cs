namespace Lumora.Tool.Scripts;

/// <summary>
/// Makes a method <c>void Name(string arguments)</c> a script step. Its class takes a <see cref="ScriptClient"/> in its
/// constructor and is made once for each client. A step fails by throwing <see cref="ArgumentException"/>.
/// </summary>
/// <param name="usage">The step's word and its arguments: "film FOLDER SECONDS".</param>
/// <param name="help">What it does, for the help page.</param>
[AttributeUsage(AttributeTargets.Method)]
sealed class StepAttribute(string usage, string help) : Attribute
{
    public string Usage => usage;
    public string Help => help;
    public string Word => usage.Split(' ')[0];
}
