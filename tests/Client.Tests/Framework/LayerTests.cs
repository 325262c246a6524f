/*
 * Walks the compiled members of the framework types and fails when one of them refers to a type in
 * a feature's namespace. FeaturesUsedBy gathers a type's declared members, interfaces, base type
 * and whatever its method bodies mention; UsedInBody gets the last of these by decoding IL.
 * TypesIn then unfolds each member into plain types, and a namespace filter keeps the features.
 * The nested Uses classes are samples for the theory, which proves that the search still finds
 * something when the main test reports nothing.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Lumora.Client.Tests.Framework;

/// <summary>Reads the compiled code, so that a feature is found however it is reached: by name, through App, or in a lambda.</summary>
public sealed class LayerTests
{
    const BindingFlags Declared =
        BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>Every other namespace of the client is a feature.</summary>
    static readonly string[] allowed = ["Framework", "Net", "Platform", "Helpers"];

    static readonly Assembly client = typeof(App).Assembly;

    /// <summary>
    /// Opcodes by their numeric value, read from the public fields of OpCodes, so that UsedInBody
    /// can tell how long each instruction is.
    /// </summary>
    static readonly Dictionary<short, OpCode> opCodes = typeof(OpCodes)
        .GetFields()
        .Select(field => (OpCode)field.GetValue(null)!)
        .ToDictionary(code => code.Value);

    [Fact]
    public void The_framework_names_no_feature()
    {
        // App is left out: each feature adds its own accessors to it.
        var framework = client.GetTypes().Where(type => type.Namespace == typeof(App).Namespace && type != typeof(App));
        // GetTypes also returns nested types, among them the closure classes of lambdas, so their
        // bodies are searched as well.
        var found = framework
            .SelectMany(type => FeaturesUsedBy(type).Select(feature => $"{type.FullName} uses {feature.FullName}"))
            .ToList();
        Assert.True(found.Count == 0, $"Move this code to its feature, or call it through FeatureHooks:\n{string.Join('\n', found)}");
    }

    [Theory]
    [InlineData(typeof(UsesAccessor), typeof(LoginManager))]
    [InlineData(typeof(UsesTypeArgument), typeof(NewHallView))]
    [InlineData(typeof(UsesParameter), typeof(GameModel))]
    public void The_check_finds_a_feature(Type user, Type feature) => Assert.Contains(feature, FeaturesUsedBy(user));

    /// <summary>
    /// A feature is told by the third part of its namespace: Lumora.Client.Hall would give Hall,
    /// which is not in the allowed list. A namespace of fewer than three parts does not match the
    /// pattern and is passed over.
    /// </summary>
    static IEnumerable<Type> FeaturesUsedBy(Type type) =>
        type.GetMembers(Declared)
            .SelectMany(member => member is MethodBase method ? UsedInBody(method).Append(member) : [member])
            .Concat(type.GetInterfaces())
            .Append(type.BaseType)
            .SelectMany(TypesIn)
            .Where(used => used.Assembly == client && used.Namespace?.Split('.') is [_, _, var area, ..] && !allowed.Contains(area))
            .Distinct();

    /// <summary>
    /// Unfolds recursively: List&lt;GameModel[]&gt; gives the list type, then its argument
    /// GameModel[], whose element type is GameModel. A null, such as the base type of an interface,
    /// ends in the empty default case.
    /// </summary>
    static IEnumerable<Type> TypesIn(MemberInfo? member) =>
        member switch
        {
            Type { HasElementType: true } type => TypesIn(type.GetElementType()),
            Type type => [type, .. type.GenericTypeArguments.SelectMany(TypesIn)],
            FieldInfo field => [.. TypesIn(field.DeclaringType), .. TypesIn(field.FieldType)],
            MethodBase method => method
                .GetParameters()
                .Select(parameter => parameter.ParameterType)
                .Concat(method.IsGenericMethod ? method.GetGenericArguments() : [])
                .Append(method.DeclaringType)
                .Append((method as MethodInfo)?.ReturnType)
                .SelectMany(TypesIn),
            _ => [],
        };

    /// <summary>
    /// Yields the members that the instructions name by token. A method without a body, such as an
    /// abstract one, yields nothing.
    /// </summary>
    static IEnumerable<MemberInfo?> UsedInBody(MethodBase method)
    {
        var il = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (var at = 0; at < il.Length; )
        {
            // 0xFE opens a two-byte opcode: the bytes FE 01 are looked up as 0xFE01, while a
            // single 2A is looked up as it stands.
            var code = opCodes[il[at] == 0xFE ? (short)(0xFE00 | il[at + 1]) : il[at]];
            at += code.Size;
            // These operands are metadata tokens. Resolving them needs the generic arguments of
            // the surrounding type and method; constructors do not support GetGenericArguments,
            // hence the test of IsGenericMethod.
            if (code.OperandType is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineType or OperandType.InlineTok)
                yield return method.Module.ResolveMember(
                    BitConverter.ToInt32(il, at),
                    method.DeclaringType!.GetGenericArguments(),
                    method.IsGenericMethod ? method.GetGenericArguments() : null
                );
            // The step must match the operand's length exactly, or the next operand byte would be
            // read as an opcode. A switch holds a count and then that many targets of four bytes:
            // three targets take 4 + 4 * 3 = 16.
            at += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(il, at),
                _ => 4,
            };
        }
    }

    /// <summary>
    /// Get returns object, so the feature shows only in the return type of the accessor called in
    /// the body.
    /// </summary>
    static class UsesAccessor
    {
        public static object Get() => App.LoginManager;
    }

    /// <summary>
    /// Here the feature appears only as the type argument of a generic call.
    /// </summary>
    static class UsesTypeArgument
    {
        public static object? Get() => App.ViewManager.GetView<NewHallView>(ViewConst.Hall);
    }

    static class UsesParameter
    {
        public static int Count(List<GameModel[]> models) => models.Count;
    }
}
