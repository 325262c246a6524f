using Lumora.Engine.Platform;

namespace Lumora.Engine;

/// <summary>
/// Validates all templates against the code: names, values, sprites, fields, handlers and paths that code looks up.
/// It compiles them as the game does, so a template that passes also opens.
/// </summary>
public static class TemplateCheck
{
    /// <summary>Lists the problems of all files.</summary>
    /// <param name="assetsFolder">The folder that contains "ui".</param>
    /// <param name="sourceFolder">The C# sources whose look-ups are checked.</param>
    /// <param name="fromAssemblies">A type of each assembly with component classes, to make sure that it is loaded.</param>
    public static IReadOnlyList<TemplateProblem> All(string assetsFolder, string sourceFolder, params Type[] fromAssemblies)
    {
        foreach (var type in fromAssemblies)
            System.Runtime.CompilerServices.RuntimeHelpers.RunModuleConstructor(type.Module.ModuleHandle);
        using var stage = new Stage(new HeadlessHost(assetsFolder, Path.GetTempPath()));
        using var library = new TemplateLibrary { AsksForArt = true };
        var problems = new TemplateProblems();
        var templates = new List<Template>();
        foreach (var key in library.Files.Paths)
        {
            if (key == TemplateFiles.StylesKey)
                continue;
            var reader = new TemplateReader(library.Files, problems);
            if (reader.NeedsParameters(key) || reader.IsFragment(key))
                continue; // a partial template; it is checked where it is used
            if (library.Compile(key, problems) is { } template)
                templates.Add(template);
        }
        new LookupCheck(templates).Run(sourceFolder, problems);
        return [.. problems.Found.Distinct()];
    }
}
