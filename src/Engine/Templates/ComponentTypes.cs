using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Lumora.Engine;

/// <summary>
/// Finds component classes by name in every loaded assembly that references the engine. An ambiguous name needs the last segments of its
/// namespace in front ("Table.ResultItem").
/// </summary>
static class ComponentTypes
{
    static readonly Lock gate = new();
    static readonly HashSet<string> read = [];
    static readonly Dictionary<string, List<Type>> byName = [];
    static readonly ConcurrentDictionary<string, Type[]> answers = [];
    static readonly ConcurrentDictionary<string, string> elements = [];
    static int assemblies;

    public static IEnumerable<string> Names
    {
        get
        {
            lock (gate)
            {
                Update();
                return [.. byName.Keys];
            }
        }
    }

    public static bool TryFind(string name, [NotNullWhen(true)] out Type? type, out string? clash)
    {
        var found = Find(name);
        type = found.Length == 1 ? found[0] : null;
        clash = found.Length > 1 ? string.Join(" and ", found.Select(t => t.FullName)) : null;
        return type != null;
    }

    /// <summary>The name of the class that an element builds: its own, unless a class claims it by <see cref="ElementAttribute"/>.</summary>
    public static string OfElement(string element)
    {
        lock (gate)
            Update();
        return elements.GetValueOrDefault(element, element);
    }

    static Type[] Find(string name)
    {
        if (answers.TryGetValue(name, out var known))
            return known;
        lock (gate)
        {
            Update();
            var last = name[(name.LastIndexOf('.') + 1)..];
            if (!byName.TryGetValue(last, out var all))
                return [];
            var found = all.Where(t => last == name || ("." + t.FullName).EndsWith("." + name, StringComparison.Ordinal)).ToArray();
            return answers[name] = found;
        }
    }

    /// <summary>Indexes newly loaded assemblies. They load lazily, so this runs again for each unknown name.</summary>
    static void Update()
    {
        var loaded = AppDomain.CurrentDomain.GetAssemblies();
        if (loaded.Length == assemblies)
            return;
        assemblies = loaded.Length;
        answers.Clear();
        var engine = typeof(Component).Assembly;
        foreach (var assembly in loaded)
        {
            if (assembly.IsDynamic || !read.Add(assembly.FullName!))
                continue;
            if (assembly != engine && !assembly.GetReferencedAssemblies().Any(r => r.Name == engine.GetName().Name))
                continue;
            foreach (var type in assembly.GetTypes())
            {
                if (!type.IsSubclassOf(typeof(Component)) || type.IsAbstract || type.ContainsGenericParameters)
                    continue;
                if (!byName.TryGetValue(type.Name, out var all))
                    byName[type.Name] = all = [];
                all.Add(type);
                if (type.GetCustomAttribute<ElementAttribute>() is { } element)
                    elements[element.Name] = type.Name;
            }
        }
    }
}
