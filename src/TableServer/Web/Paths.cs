using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;

namespace Lumora.TableServer.Web;

/// <summary>
/// Who answers which HTTP path. A path that nobody answers gets a code at once, so the client goes on.
/// Each handler runs in one transaction: when it throws, nothing is stored or pushed.
/// </summary>
public sealed class Paths(AccountStore accounts, Tokens tokens)
{
    /// <summary>The proof of who asks is missing, wrong or too old.</summary>
    public const int NotSignedIn = 13;

    readonly Dictionary<string, (bool Open, Func<WebRequest, string> Answer)> handlers = [];

    /// <summary>Answers anybody. The handler gives the whole answer.</summary>
    public void OnAnybody(string path, Func<WebRequest, JsonNode> answer) =>
        handlers.Add(path, (true, request => Configurations.Write(answer(request))));

    /// <summary>Answers signed-in players only. The handler gives the whole answer, see <see cref="Ok"/> and <see cref="Refuse"/>.</summary>
    public void On(string path, Func<WebRequest, JsonNode> answer) =>
        handlers.Add(path, (false, request => Configurations.Write(answer(request))));

    /// <summary>As <see cref="On"/>, for an answer that is text already.</summary>
    public void OnText(string path, Func<WebRequest, string> answer) => handlers.Add(path, (false, answer));

    public static JsonObject Ok(JsonNode? data = null) => new() { ["code"] = 0, ["data"] = data ?? new JsonObject() };

    public static JsonObject Refuse(int code) => new() { ["code"] = code };

    /// <param name="signedIn">Who asks, where that is proved already.</param>
    internal string Answer(WebRequest request, long signedIn = 0)
    {
        if (!handlers.TryGetValue(request.Path, out var handler))
            return """{"code":1}""";
        request.Player = signedIn != 0 ? accounts.Find(signedIn) : SignedIn(request);
        return handler.Open || request.Player is not null
            ? accounts.InTransaction(() => handler.Answer(request))
            : Configurations.Write(Refuse(NotSignedIn));
    }

    Account? SignedIn(WebRequest request)
    {
        var uid = tokens.Read(TokenKind.Web, request["session"]);
        return uid != 0 && (request["uid"].Length == 0 || request.Number("uid") == uid) ? accounts.Find(uid) : null;
    }
}
