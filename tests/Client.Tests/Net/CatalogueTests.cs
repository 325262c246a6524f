/*
 * Calls each public static method that MahjongSocketCmd declares, with arguments made by Plain,
 * and then searches the server's notes for routes that nobody answers.
 */
using System.Reflection;

namespace Lumora.Client.Tests.Net;

/// <summary>Sends every request once with simple values; one that the server does not know is misspelt on one side.</summary>
public sealed class CatalogueTests : IDisposable
{
    readonly OnlineGame game = new();

    public CatalogueTests() => game.SignIn();

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_server_knows_every_route()
    {
        game.Road.Lets = _ => false; // only the questions count
        foreach (var request in typeof(MahjongSocketCmd).GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly))
        {
            request.Invoke(null, [.. request.GetParameters().Select(parameter => Plain(parameter.ParameterType))]);
            game.Advance(0.1f);
        }
        // Guards against an empty success: if hardly any request went out, the notes would be
        // clean as well.
        Assert.InRange(game.Road.Routes.Distinct().Count(), 60, 80);
        Assert.DoesNotContain(game.ServerNotes, note => note.StartsWith("Nobody answers", StringComparison.Ordinal));
    }

    /// <summary>
    /// Strings, arrays and interfaces come first because Activator cannot create them without
    /// arguments. What remains gets its default, such as 0 for an int; a new parameter type without
    /// a parameterless constructor needs its own case.
    /// </summary>
    static object? Plain(Type type) =>
        type == typeof(string) ? "1"
        : type.IsArray ? Array.CreateInstance(type.GetElementType()!, 1)
        : type == typeof(IEnumerable<long>) ? new long[] { 1 }
        : type == typeof(IEnumerable<int>) ? new[] { 1 }
        : type == typeof(IReadOnlyList<string>) ? new[] { ConfigConst.HomeConfig }
        : Activator.CreateInstance(type);
}
