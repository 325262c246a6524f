using System.Text.RegularExpressions;

namespace Lumora.Engine;

/// <summary>Checks that each literal path that source code passes to Find("…") exists in a template.</summary>
/// <remarks>
/// A look-up on the class's own transform or on a bound field must exist below that object; any other may exist anywhere.
/// Paths that are computed are not checked, nor are look-ups followed by "?? throw", which report themselves.
/// </remarks>
sealed partial class LookupCheck(IEnumerable<Template> files)
{
    readonly Template[] templates = [.. files.SelectMany(WithInner)];

    readonly record struct Node(Template Template, int Index)
    {
        public TemplateNode Data => Template.Nodes[Index];
    }

    public void Run(string sourceFolder, TemplateProblems problems)
    {
        var sources = Directory
            .EnumerateFiles(sourceFolder, "*.cs", SearchOption.AllDirectories)
            .Where(file => Path.GetRelativePath(sourceFolder, file).Split(Path.DirectorySeparatorChar)[0] is not ("bin" or "obj"))
            .Order(StringComparer.Ordinal)
            .Select(file => (File: file, Code: File.ReadAllText(file)))
            .ToList();
        var madeByCode = sources.SelectMany(source => NewObject().Matches(source.Code)).Select(made => made.Groups[1].Value).ToHashSet();
        foreach (var (file, code) in sources)
        foreach (Match lookup in Lookup().Matches(code))
        {
            var path = lookup.Groups["path"].Value;
            var steps = path.Split('/');
            if (madeByCode.Contains(steps[^1]))
                continue;
            var before = code[..lookup.Index];
            var owner = TopLevelClass().Matches(before).LastOrDefault()?.Groups[1].Value;
            var receiver = lookup.Groups["receiver"].Value.Replace("!", "").Replace("?", "");
            var starts = Receivers(owner, receiver).ToList();
            var where = starts.Count > 0 ? $" below {owner}.{receiver}" : "";
            if (FirstMissing(starts.Count > 0 ? starts : [.. AllNodes], steps) is { } remedy)
                problems.Add(new(file, before.Count('\n') + 1), $"no template has \"{path}\"{where}", remedy);
        }
    }

    IEnumerable<Node> AllNodes => templates.SelectMany(template => template.Nodes.Select((_, index) => new Node(template, index)));

    /// <summary>The objects that "Transform", "field" or "field.Transform" stands for in a class; none when that is unknown.</summary>
    IEnumerable<Node> Receivers(string? owner, string receiver)
    {
        if (receiver == "Transform")
            return AllNodes.Where(node => node.Data.Components.Any(type => IsOrInherits(type, owner)));
        return from template in templates
            from binding in template.Bindings
            where receiver == binding.Member.Name || receiver == binding.Member.Name + ".Transform"
            where IsOrInherits(template.Nodes[binding.Node].Components[binding.Component], owner)
            from item in binding.Items
            where item is { Template: null, Node: >= 0 }
            select new Node(template, item.Node);
    }

    /// <summary>Follows the path; returns a hint for the first step that does not exist, or null when all do.</summary>
    string? FirstMissing(List<Node> parents, string[] steps)
    {
        foreach (var step in steps)
        {
            var known = parents.ToHashSet();
            var children = AllNodes.Where(node => known.Contains(node with { Index = node.Data.Parent })).ToList();
            // Code may instantiate any template below any object.
            var roots = templates.Select(template => new Node(template, 0));
            parents = [.. children.Concat(roots).Where(node => node.Data.Name == step)];
            if (parents.Count == 0)
                return TemplateProblems.Nearest(step, children.Select(node => node.Data.Name));
        }
        return null;
    }

    static bool IsOrInherits(Type? type, string? name) => type != null && (type.Name == name || IsOrInherits(type.BaseType, name));

    static IEnumerable<Template> WithInner(Template template) =>
        template.Nodes.Count == 0 ? [] : template.Inner.Values.SelectMany(WithInner).Prepend(template);

    [GeneratedRegex("""(?<![\w.!?])(?<receiver>[\w.!?]*)\.Find\(\s*"(?<path>[^"]+)"\s*\)(?![^;{]*\?\?\s*throw\b)""")]
    private static partial Regex Lookup();

    [GeneratedRegex("""new SceneObject\(\s*"([^"]+)["]""")]
    private static partial Regex NewObject();

    [GeneratedRegex(@"^(?:\w+ )*class (\w+)", RegexOptions.Multiline)]
    private static partial Regex TopLevelClass();
}
