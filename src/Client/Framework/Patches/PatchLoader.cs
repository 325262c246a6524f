using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using System.Reflection.Emit;
using HarmonyLib;

namespace Lumora.Client.Framework;

/// <summary>Redirects methods of the client to those of a verified patch assembly: all of them, or none. Disposing it undoes them.</summary>
public sealed class PatchLoader : IDisposable
{
    const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    static readonly Assembly client = typeof(PatchLoader).Assembly;

    // Static because Harmony calls a static transpiler, and because a redirection holds for the whole process.
    static readonly ConcurrentDictionary<MethodBase, MethodInfo> replacements = [];

    readonly Harmony harmony = new($"lumora.patch.{Guid.NewGuid():N}");
    readonly List<MethodInfo> redirected = [];

    /// <summary>The name of the running build.</summary>
    public static string Build => BuildOf(client.ManifestModule.ModuleVersionId);

    /// <summary>The compiler derives a module's id from its code, so every change of the client gives another name.</summary>
    public static string BuildOf(Guid moduleId) => moduleId.ToString("N");

    /// <summary>
    /// Call this before other threads open files. Harmony's first patch closes a temporary file twice on Linux, and the second close
    /// would hit whichever file or socket has taken over its descriptor.
    /// </summary>
    public static void Prepare() => new Harmony("lumora.prepare").Patch(((Action)FirstTarget).Method);

    static void FirstTarget() { }

    /// <returns>The number of methods replaced.</returns>
    /// <exception cref="InvalidDataException">The patch does not fit this client.</exception>
    public int Load(byte[] assembly)
    {
        var build = PatchForAttribute.ReadFrom(assembly);
        if (build != Build)
            throw new InvalidDataException($"the patch is for the build {build ?? "(none)"}, this is {Build}");
        return Apply(ReplacementsIn(assembly));
    }

    /// <summary>Looks for the methods that the patch would replace, and changes nothing.</summary>
    /// <exception cref="InvalidDataException">One of them is not there.</exception>
    public static void Check(byte[] assembly)
    {
        foreach (var replacement in ReplacementsIn(assembly))
            TargetOf(replacement);
    }

    static IEnumerable<MethodInfo> ReplacementsIn(byte[] assembly) =>
        Assembly
            .Load(assembly)
            .GetTypes()
            .SelectMany(type => type.GetMethods(Declared))
            .Where(method => method.IsDefined(typeof(ReplacesAttribute)));

    internal int Apply(IEnumerable<MethodInfo> methods)
    {
        var pairs = methods.Select(method => (Target: TargetOf(method), Replacement: method)).ToList();
        try
        {
            foreach (var (target, replacement) in pairs)
            {
                if (!replacements.TryAdd(target, replacement))
                    throw new InvalidDataException($"{target.Name} is replaced twice");
                redirected.Add(target);
                harmony.Patch(target, transpiler: new(typeof(PatchLoader), nameof(CallReplacement)));
            }
        }
        catch
        {
            Dispose();
            throw;
        }
        return pairs.Count;
    }

    public void Dispose()
    {
        foreach (var target in redirected)
        {
            harmony.Unpatch(target, HarmonyPatchType.Transpiler, harmony.Id);
            replacements.TryRemove(target, out _);
        }
        redirected.Clear();
    }

    static MethodInfo TargetOf(MethodInfo replacement)
    {
        var named = replacement.GetCustomAttribute<ReplacesAttribute>()!;
        var name = $"{named.Type.Name}.{named.Method}";
        if (named.Type.Assembly != client)
            throw new InvalidDataException($"{name} is not the client's");
        var overloads = named.Type.GetMethods(Declared).Where(method => method.Name == named.Method).ToList();
        var target = overloads.Find(method => !method.IsGenericMethod && Fits(method, replacement));
        // The runtime compiles generic code again when it gets hot, and the redirection would be lost.
        if (named.Type.IsGenericType || target == null && overloads.Exists(method => method.IsGenericMethod))
            throw new InvalidDataException($"{name} is generic");
        if (target == null || target.IsAbstract)
            throw new InvalidDataException($"there is no {name} that {replacement.Name} can replace");
        if (MayBeInlined(target))
            throw new InvalidDataException($"this build may have inlined {name}");
        return target;
    }

    static bool Fits(MethodInfo target, MethodInfo replacement)
    {
        var wanted = target.GetParameters().Select(parameter => parameter.ParameterType).ToList();
        var given = replacement.GetParameters().Select(parameter => parameter.ParameterType).ToList();
        if (!target.IsStatic && target.DeclaringType is { } owner)
        {
            // A patch that cannot see the class takes the instance as one of its base classes.
            var asBase = !owner.IsValueType && given.Count > 0 && given[0].IsAssignableFrom(owner);
            wanted.Insert(
                0,
                asBase ? given[0]
                    : owner.IsValueType ? owner.MakeByRefType()
                    : owner
            );
        }
        return replacement is { IsStatic: true, ContainsGenericParameters: false }
            && replacement.ReturnType == target.ReturnType
            && given.SequenceEqual(wanted);
    }

    static bool MayBeInlined(MethodInfo method) =>
        !method.MethodImplementationFlags.HasFlag(MethodImplAttributes.NoInlining)
        && client.GetCustomAttribute<DebuggableAttribute>() is not { IsJITOptimizerDisabled: true };

    /// <summary>The new body of a replaced method: it passes its arguments on.</summary>
    static IEnumerable<CodeInstruction> CallReplacement(IEnumerable<CodeInstruction> instructions, MethodBase original)
    {
        var replacement = replacements[original];
        // No iterator or lambda: its class would load Harmony whenever the client's types are listed, also without any patch.
        var body = new List<CodeInstruction>();
        for (var i = 0; i < replacement.GetParameters().Length; i++)
            body.Add(CodeInstruction.LoadArgument(i));
        body.Add(new(OpCodes.Call, replacement));
        body.Add(new(OpCodes.Ret));
        return body;
    }
}
