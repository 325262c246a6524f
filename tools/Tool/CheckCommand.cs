/*
 * Checks the templates in the assets against the client's sources, once the client's types are
 * loaded, and prints each problem; the exit code is 1 if there is one.
 */
using Lumora.Engine;

namespace Lumora.Tool;

/// <summary>Checks all templates against all classes.</summary>
static class CheckCommand
{
    public static int Run(Options options)
    {
        options.End();
        _ = Game.Client.GetTypes();
        var problems = TemplateCheck.All(Game.Assets, Path.GetFullPath("../src/Client", Game.Assets));
        foreach (var problem in problems)
            Console.WriteLine(problem);
        Console.WriteLine(problems.Count == 0 ? "All templates are sound." : $"{problems.Count} problems");
        return problems.Count == 0 ? 0 : 1;
    }
}
