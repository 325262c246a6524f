using Lumora.Engine.Platform;

namespace Lumora.Engine;

/// <summary>
/// Holds every template against every class: names, values, pictures, fields, handlers. It compiles them as the game does,
/// so what passes here opens there.
/// </summary>
public static class TemplateCheck
{
    /// <summary>All problems of all files, in their order. Classes count when their assembly is loaded; pass one of its types to be sure.</summary>
    public static IReadOnlyList<TemplateProblem> All(string assetsFolder, params Type[] fromAssemblies)
    {
        foreach (var type in fromAssemblies)
            System.Runtime.CompilerServices.RuntimeHelpers.RunModuleConstructor(type.Module.ModuleHandle);
        using var stage = new Stage(new HeadlessHost(assetsFolder, Path.GetTempPath()));
        using var library = new TemplateLibrary { AsksForArt = true };
        var problems = new TemplateProblems();
        foreach (var key in library.Files.Paths)
        {
            if (key == TemplateFiles.StylesKey)
                continue;
            var reader = new TemplateReader(library.Files, problems);
            if (reader.NeedsParameters(key) || reader.IsFragment(key))
                continue; // a part of others; it is checked where they use it
            library.Compile(key, problems);
        }
        return [.. problems.Found.Distinct()];
    }
}
