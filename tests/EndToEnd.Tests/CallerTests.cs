/*
 * Unused members are found by reading the compiled code: ReadCalls walks through the method bodies
 * of an assembly, ReadOperand decodes one instruction at a time, and NameOf turns its token into
 * "Class.Method". These names gather in the set of used names, joined by the words from texts, and
 * reflection then lists what is not among them. The names carry no namespace and no parameters, so
 * overloads count as one. xUnit gives each test its own instance, so the two sets do not mix.
 */
using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Lumora.Client.Framework;
using Lumora.Engine.World;
using Lumora.TableServer.Rules;

namespace Lumora.EndToEnd.Tests;

/// <summary>Finds what no code uses: members of the client that are not kept for callers outside the repository, and rules of a room.</summary>
public sealed class CallerTests
{
    /// <summary>
    /// Inherited members are left out, so each is judged once, at the class that declares it.
    /// </summary>
    const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Opcodes are looked up by their value, which for those of two bytes includes the leading
    /// 0xFE.
    /// </summary>
    static readonly Dictionary<short, OpCode> opCodes = typeof(OpCodes)
        .GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(field => (OpCode)field.GetValue(null)!)
        .ToDictionary(code => code.Value);

    /// <summary>Methods by class and name, and all words in texts, by which templates and events name a method.</summary>
    readonly HashSet<string> used = [];

    /// <summary>A test is no caller: what only tests use is not needed.</summary>
    [Fact]
    public void Every_member_has_a_caller_or_is_marked_for_patches()
    {
        foreach (var file in Directory.GetFiles(ToolProgram.Folder, "Lumora.*.dll"))
            ReadCalls(file);
        // Templates and data name methods as plain words, so these count as callers too.
        foreach (var file in Directory.EnumerateFiles(WorldFiles.Root, "*", SearchOption.AllDirectories))
            if (Path.GetExtension(file) is ".xml" or ".json")
                AddWords(File.ReadAllText(file));

        // Interfaces and delegates are left out, since their members have no code of their own to
        // be unused. Names that begin with an angle bracket belong to types that the compiler
        // makes.
        var uncalled =
            from type in typeof(App).Assembly.GetTypes()
            where !type.Name.StartsWith('<') && !IsMarked(type) && !type.IsInterface && !typeof(Delegate).IsAssignableFrom(type)
            from method in type.GetMethods(Declared)
            where !IsMarked(method) && !IsUsed(type, method) && !IsCalledThroughBase(type, method)
            // By this tests find leaks.
            where method.Name != $"get_{nameof(MessageCenter.ListenerCount)}"
            select $"{type}.{method.Name}";
        Assert.Empty(uncalled);
    }

    /// <summary>A room option ends up as a rule. If the table never asks for that rule, the option changes nothing.</summary>
    [Fact]
    public void Every_rule_that_an_option_can_set_is_acted_on()
    {
        // These only carry the rules from the option to the table and to the client's text.
        string[] carriers = ["Overlay", "OverlayHorses", "PrintMembers", "Equals", "GetHashCode", ".ctor", "Describe"];
        // The caller's name is split at the first dot only, so "GameRules..ctor" gives ".ctor" and
        // matches the list. What a carrier reads is not counted, or each rule would look used.
        ReadCalls(typeof(GameRules).Assembly.Location, caller => !carriers.Contains(caller.Split('.', 2)[1]));
        Assert.Empty(
            from type in (Type[])[typeof(GameRules), typeof(HorseRule)]
            from rule in type.GetProperties()
            // Whether there are options at all.
            where rule.Name != nameof(GameRules.IsFriendRoom)
            where !used.Contains($"{type.Name}.get_{rule.Name}")
            select $"{type.Name}.{rule.Name}"
        );
    }

    /// <summary>By the attribute, by another one that finds the member, or by the compiler that has made it.</summary>
    static bool IsMarked(MemberInfo member) =>
        member.CustomAttributes.Any(mark =>
            mark.AttributeType == typeof(CompilerGeneratedAttribute)
            || mark.AttributeType.Namespace?.StartsWith("Lumora", StringComparison.Ordinal) == true
        )
        || member is Type { DeclaringType: { } outer } && IsMarked(outer);

    bool IsUsed(Type type, MethodInfo method)
    {
        // A text names a property without the prefix of its accessor. The word "Coins" therefore
        // counts as a use of get_Coins, and a mark on the property covers its accessors.
        var property = type.GetProperties(Declared).FirstOrDefault(property => property.GetAccessors(true).Contains(method));
        return used.Contains($"{type.Name}.{method.Name}")
            || used.Contains(property?.Name ?? method.Name)
            || property != null && IsMarked(property);
    }

    /// <summary>
    /// A call through a base class or an interface names the method there, so the overriding one
    /// would look unused. The interface map cannot be asked of an interface itself, which is why
    /// the query filters those out first.
    /// </summary>
    static bool IsCalledThroughBase(Type type, MethodInfo method) =>
        method.GetBaseDefinition() != method
        || type.GetInterfaces().Any(contract => type.GetInterfaceMap(contract).TargetMethods.Contains(method));

    void AddWords(string text)
    {
        // A word needs at least two characters, and punctuation separates: "Window.Close" gives
        // "Window" and "Close".
        foreach (Match word in Regex.Matches(text, @"[A-Za-z_]\w+"))
            used.Add(word.Value);
    }

    void ReadCalls(string assembly, Func<string, bool>? counts = null)
    {
        using var file = new PEReader(File.OpenRead(assembly));
        var names = file.GetMetadataReader();
        foreach (var handle in names.MethodDefinitions)
        {
            var method = names.GetMethodDefinition(handle);
            // Abstract and external methods have no body to read.
            if (method.RelativeVirtualAddress == 0)
                continue;
            var self = NameOf(names, handle)!;
            // Without a filter the comparison is null == false, which does not hold, so all
            // methods are read.
            if (counts?.Invoke(self) == false)
                continue;
            var code = file.GetMethodBody(method.RelativeVirtualAddress).GetILReader();
            while (code.RemainingBytes > 0)
                if (ReadOperand(ref code) is { } operand)
                    if (operand.Kind == HandleKind.UserString)
                        AddWords(names.GetUserString((UserStringHandle)operand));
                    else if (NameOf(names, (EntityHandle)operand) is { } called && called != self)
                        used.Add(called);
        }
    }

    /// <summary>Reads one instruction; returns what it names.</summary>
    static Handle? ReadOperand(ref BlobReader code)
    {
        var first = code.ReadByte();
        // A first byte of 0xFE announces an opcode of two bytes, so FE 01 is looked up as 0xFE01.
        var instruction = opCodes[first == 0xFE ? (short)(0xFE00 | code.ReadByte()) : first];
        switch (instruction.OperandType)
        {
            case OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineString:
                // These operands are tokens of four bytes and the only ones returned. In the other
                // cases the reader must still move by the exact length of the operand, or the next
                // read would start in the middle of an instruction.
                return MetadataTokens.Handle(code.ReadInt32());
            case OperandType.InlineSwitch:
                var branches = code.ReadInt32();
                // A switch holds the number of its targets and then four bytes for each, so three
                // targets mean another 12 bytes.
                code.Offset += 4 * branches;
                break;
            case OperandType.InlineNone:
                break;
            case OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar:
                code.Offset++;
                break;
            case OperandType.InlineVar:
                code.Offset += 2;
                break;
            case OperandType.InlineI8 or OperandType.InlineR:
                code.Offset += 8;
                break;
            default:
                // The remaining operands, such as fields, types, long branches and floats of
                // single precision, take four bytes.
                code.Offset += 4;
                break;
        }
        return null;
    }

    /// <summary>Class and name of a method; null for anything else.</summary>
    static string? NameOf(MetadataReader names, EntityHandle handle)
    {
        switch (handle.Kind)
        {
            case HandleKind.MethodSpecification:
                // A call of a generic method names one instantiation, so the method behind it is
                // looked up.
                return NameOf(names, names.GetMethodSpecification((MethodSpecificationHandle)handle).Method);
            case HandleKind.MethodDefinition:
                var method = names.GetMethodDefinition((MethodDefinitionHandle)handle);
                // The simple class name is the same as Type.Name in reflection, which the tests
                // compare it with.
                return $"{names.GetString(names.GetTypeDefinition(method.GetDeclaringType()).Name)}.{names.GetString(method.Name)}";
            case HandleKind.MemberReference:
                var member = names.GetMemberReference((MemberReferenceHandle)handle);
                return $"{TypeName(names, member.Parent)}.{names.GetString(member.Name)}";
            default:
                return null;
        }
    }

    static string TypeName(MetadataReader names, EntityHandle type) =>
        type.Kind switch
        {
            HandleKind.TypeReference => names.GetString(names.GetTypeReference((TypeReferenceHandle)type).Name),
            HandleKind.TypeDefinition => names.GetString(names.GetTypeDefinition((TypeDefinitionHandle)type).Name),
            HandleKind.TypeSpecification => GenericName(names, (TypeSpecificationHandle)type),
            _ => "",
        };

    /// <summary>A generic class is written as its kind, 0x12 or 0x11 and a compressed token.</summary>
    static string GenericName(MetadataReader names, TypeSpecificationHandle type)
    {
        var signature = names.GetBlobReader(names.GetTypeSpecification(type).Signature);
        // The kind byte is above zero in both cases. Reading it moves the reader on to the token,
        // so it has to happen before ReadTypeHandle. Arrays and other constructed types give an
        // empty name.
        return signature.ReadSignatureTypeCode() == SignatureTypeCode.GenericTypeInstance && signature.ReadByte() > 0
            ? TypeName(names, signature.ReadTypeHandle())
            : "";
    }
}
