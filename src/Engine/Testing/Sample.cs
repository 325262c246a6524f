using System.Reflection;

namespace Lumora.Engine.Testing;

/// <summary>A window preview: what a [WindowSample] method opens or, without a method, the bare template.</summary>
public sealed record Sample(string Key, string Name, MethodInfo? Method, float At = WindowSampleAttribute.AtRest)
{
    public string Title => Name == "" ? Key : $"{Key} · {Name}";

    /// <summary>The sample's name for use in a file name: letters, digits and "-".</summary>
    public string FileName => string.Concat((Name == "" ? Key : $"{Key}-{Name}").Select(c => char.IsLetterOrDigit(c) ? c : '-'));

    /// <summary>Every sample of the given assemblies, sorted by title.</summary>
    public static IReadOnlyList<Sample> All(params Assembly[] assemblies) =>
        [
            .. assemblies
                .SelectMany(MethodsOf)
                .SelectMany(m => m.GetCustomAttributes<WindowSampleAttribute>().Select(a => new Sample(a.Key, a.Name, m, a.At)))
                .OrderBy(s => s.Title, StringComparer.Ordinal),
        ];

    /// <summary>Opens it on the current stage.</summary>
    public void Open(Transform parent)
    {
        Prepare(parent);
        Show(parent);
    }

    /// <summary>The first half of <see cref="Open"/>: the setup that all samples share.</summary>
    public void Prepare(Transform parent)
    {
        if (Method == null)
            return;
        foreach (var prepare in MethodsOf(Method.DeclaringType!.Assembly).Where(m => m.IsDefined(typeof(SampleStageAttribute))))
            Call(prepare, parent);
    }

    /// <summary>The second half: the window itself.</summary>
    public void Show(Transform parent)
    {
        if (Method == null)
            Templates.Instantiate(Key, parent);
        else
            Call(Method, parent);
    }

    static void Call(MethodInfo method, Transform parent) =>
        method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, method.GetParameters().Length == 0 ? [] : [parent], null);

    static IEnumerable<MethodInfo> MethodsOf(Assembly assembly) =>
        assembly
            .GetTypes()
            .SelectMany(t => t.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly));
}
