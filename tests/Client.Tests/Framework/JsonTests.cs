/*
 * Feeds the JSON reader wrong kinds, wrong shapes and broken text, and checks that it answers with
 * fallbacks and warnings instead of exceptions. Two further tests follow such values into the
 * check of a response code and the list of game types at login. The last reads the compiled code
 * of the client to make sure that nothing but Json.Get calls the string indexer of JsonNode. The
 * warnings are read from the running game, so it is created before any text is parsed.
 */
using System.Reflection;

namespace Lumora.Client.Tests.Framework;

/// <summary>The JSON reader, with values of every kind in the wrong place.</summary>
public sealed class JsonTests : IDisposable
{
    readonly Game game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Fractions are cut towards zero, so -12.7 gives -12. The long number is 2 to the power 53
    /// plus 1, which a double cannot hold, so it must not be read by way of one. Null counts as
    /// missing and gives the fallback silently.
    /// </summary>
    [Theory]
    [InlineData("12", 12, false)]
    [InlineData("-12.7", -12, false)]
    [InlineData("\"12\"", 12, false)]
    [InlineData("9007199254740993", 9007199254740993, false)]
    [InlineData("null", 5, false)]
    [InlineData("\"twelve\"", 5, true)]
    [InlineData("\"NaN\"", 5, true)]
    [InlineData("true", 5, true)]
    [InlineData("[12]", 5, true)]
    [InlineData("{}", 5, true)]
    public void A_number_of_the_wrong_kind_gives_the_fallback_and_one_warning(string value, long expected, bool warns)
    {
        var data = Json.Parse($$"""{"data": {"coin": {{value}} } }""").Get("data");
        Assert.Equal(expected, data.Long("coin", 5));
        // A value too large for an int is held at int.MaxValue instead of wrapping round.
        Assert.Equal(Math.Min(expected, int.MaxValue), data.Int("coin", 5));
        // The value has been read twice by now, as long and as int, but the warning may appear
        // only once.
        Assert.Equal(warns ? 1 : 0, game.Warnings.Count(line => line.Contains("$.data.coin: expected a number")));
        // The warning names the path and not the value found there.
        Assert.DoesNotContain(game.Warnings, line => line.Contains("twelve"));
    }

    /// <summary>
    /// Covers a root that is no object, rows that are no objects, a repeated key, half a surrogate
    /// pair and text that breaks off. The chained reads below must work on whatever comes back.
    /// </summary>
    [Theory]
    [InlineData("[1]")]
    [InlineData("7")]
    [InlineData("""{"data": "text"}""")]
    [InlineData("""{"data": {"rows": 3, "name": null}}""")]
    [InlineData("""{"data": {"rows": [null, 3, []]}}""")]
    [InlineData("""{"data": {"rows": [], "rows": []}}""")]
    [InlineData("""{"data": {"name": "\ud800"}}""")]
    [InlineData("""{"data": """)]
    public void A_tree_of_another_shape_reads_as_empty_with_a_warning(string text)
    {
        var data = Json.Parse(text).Get("data");
        Assert.Equal("none", data.Text("name", "none"));
        Assert.Equal(0, data.Items("rows").Sum(row => row.Int("id")));
        Assert.Null(data.FirstItem("rows").Object("award"));
        Assert.Contains(game.Warnings, line => line.Contains("JSON"));
    }

    [Theory]
    [InlineData("true", true)]
    [InlineData("\"true\"", true)]
    [InlineData("2", true)]
    [InlineData("0", false)]
    [InlineData("\"false\"", false)]
    [InlineData("[true]", false)]
    public void A_switch_comes_in_several_kinds(string value, bool expected) => Assert.Equal(expected, Json.Parse(value).AsBool());

    /// <summary>
    /// A code that cannot be read as a number must not fall back to one that means success.
    /// </summary>
    [Theory]
    [InlineData("\"ok\"")]
    [InlineData("{}")]
    [InlineData("false")]
    public void An_unreadable_code_is_no_success(string code) =>
        Assert.False(GameUtils.CheckHttpResData(Json.Parse($$"""{"code": {{code}}, "data": 1}""")));

    /// <summary>
    /// Entries that are null or too short are skipped and the rest is kept. A repeated type or a
    /// value that is no number discards the whole list, leaving it null, which is not the same as a
    /// list with closed types.
    /// </summary>
    [Theory]
    [InlineData("[[35,10],null,[1],[36,0]]", "35:True 36:False")]
    [InlineData("[[35,10],[35,0]]", null)]
    [InlineData("[[35,{}]]", null)]
    [InlineData("{}", null)]
    public void An_unusable_list_of_game_types_closes_nothing(string text, string? expected)
    {
        var login = new LoginData();
        login.SetFcGameTypes(text);
        Assert.Equal(expected, login.fc.gameTypes is { } open ? string.Join(' ', open.Select(p => $"{(int)p.Key}:{p.Value}")) : null);
    }

    /// <summary>The analyzer cannot ban reading <c>node[key]</c> without banning writing too, so this looks at the compiled calls.</summary>
    [Fact]
    public void Only_the_reader_uses_the_indexer_that_throws()
    {
        // DeclaredOnly lists a method under its own type alone, so an inherited one does not
        // appear twice among the callers.
        const BindingFlags Declared =
            BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        var getter = typeof(JsonNode).GetMethod("get_Item", [typeof(string)]);
        var callers = typeof(Json)
            .Assembly.GetTypes()
            .SelectMany(type => type.GetMembers(Declared).OfType<MethodBase>())
            .Where(CallsGetter)
            .Select(method => $"{method.DeclaringType}.{method.Name}");
        Assert.Equal($"{typeof(Json)}.{nameof(Json.Get)}", string.Join(", ", callers));

        bool CallsGetter(MethodBase method)
        {
            const byte Call = 0x28,
                CallVirtual = 0x6F,
                MemberReference = 0x0A;
            var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
            // A call is one opcode byte and a four-byte token whose highest byte, the last in the
            // code, names the table. Every offset is tried without decoding the instructions, so
            // operand bytes can look like a call; comparing the resolved method with the getter
            // sorts those out. The bound keeps the token inside the array.
            for (var i = 0; i + 4 < code.Length; i++)
                if (
                    code[i] is Call or CallVirtual
                    && code[i + 4] == MemberReference
                    && Resolve(BitConverter.ToInt32(code, i + 1)) == getter
                )
                    return true;
            return false;
        }

        static MethodBase? Resolve(int token)
        {
            try
            {
                return typeof(Json).Module.ResolveMethod(token);
            }
            catch (Exception e) when (e is ArgumentException or BadImageFormatException)
            {
                // A generic member, or bytes that only look like a call.
                return null;
            }
        }
    }
}
