using System.Text;
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;

namespace Lumora.TableServer.Web;

/// <summary>
/// The HTTP router. An unknown path gets an error code at once, so the client does not wait.
/// Each handler runs in one transaction: when it throws, nothing is stored or pushed.
/// </summary>
public sealed class Paths(AccountStore accounts, Tokens tokens)
{
    /// <summary>The error code for a session token that is missing, wrong or expired.</summary>
    public const int NotSignedIn = 13;

    /// <summary>The error code of all refusals that the client does not have to tell apart.</summary>
    const int Refused = 1;

    static readonly WebAnswer unknown = WebAnswer.Json(Configurations.Write(Refuse()));

    readonly Dictionary<string, (bool Open, Func<WebRequest, WebAnswer> Answer)> handlers = [];
    readonly Dictionary<string, (string ContentType, Func<string, byte[]?> Read)> folders = [];
    readonly Dictionary<string, Func<WebRequest, string>> pages = [];

    /// <summary>Adds an HTML page for a browser. It needs no login and must change nothing.</summary>
    public void OnPage(string path, Func<WebRequest, string> page) => pages.Add(path, page);

    /// <summary>Adds a path that needs no login. The handler returns the whole answer.</summary>
    public void OnAnybody(string path, Func<WebRequest, JsonNode> answer) =>
        handlers.Add(path, (true, request => WebAnswer.Json(Configurations.Write(answer(request)))));

    /// <summary>Adds a path for signed-in players. The handler returns the whole answer, see <see cref="Ok"/> and <see cref="Refuse"/>.</summary>
    public void On(string path, Func<WebRequest, JsonNode> answer) =>
        handlers.Add(path, (false, request => WebAnswer.Json(Configurations.Write(answer(request)))));

    /// <summary>As <see cref="On"/>, for an answer that is written already.</summary>
    public void OnDownload(string path, Func<WebRequest, WebAnswer> answer) => handlers.Add(path, (false, answer));

    /// <summary>Serves downloads below a top-level folder, without a login. The handler gets the whole path; null means no such file.</summary>
    public void OnFiles(string folder, string contentType, Func<string, byte[]?> read) => folders.Add(folder, (contentType, read));

    public static JsonObject Ok(JsonNode? data = null) => new() { ["code"] = 0, ["data"] = data ?? new JsonObject() };

    public static JsonObject Refuse(int code = Refused) => new() { ["code"] = code };

    public static JsonObject Refuse(string reason) => Refuse(Refused, reason);

    /// <summary>A refusal that also gives its reason in words, as "msg".</summary>
    public static JsonObject Refuse(int code, string reason) => new() { ["code"] = code, ["msg"] = reason };

    internal bool Serves(string path) => handlers.ContainsKey(path);

    internal WebAnswer Serve(WebRequest request) =>
        pages.TryGetValue(request.Path, out var page)
            ? new WebAnswer(200, "text/html; charset=utf-8", Encoding.UTF8.GetBytes(page(request)))
        : folders.TryGetValue(request.Path.Split('/')[0], out var folder) && folder.Read(request.Path) is { } file
            ? new WebAnswer(200, folder.ContentType, file)
        : Answer(request);

    /// <summary>Answers a request that a player sends over his socket. The paths that need no login are not served there.</summary>
    internal WebAnswer Relay(WebRequest request, long uid) =>
        handlers.TryGetValue(request.Path, out var handler) && !handler.Open
            ? Answer(request, accounts.Find(uid), handler.Answer)
            : unknown;

    WebAnswer Answer(WebRequest request) =>
        !handlers.TryGetValue(request.Path, out var handler) ? unknown
        : SignedIn(request) is var player && (handler.Open || player is not null) ? Answer(request, player, handler.Answer)
        : WebAnswer.Json(Configurations.Write(Refuse(NotSignedIn)));

    WebAnswer Answer(WebRequest request, Account? player, Func<WebRequest, WebAnswer> answer)
    {
        request.Player = player;
        return accounts.InTransaction(() => answer(request));
    }

    Account? SignedIn(WebRequest request)
    {
        var uid = tokens.Read(TokenKind.Web, request["session"]);
        return uid != 0 && (request["uid"].Length == 0 || request.Number("uid") == uid) && accounts.Find(uid) is { IsDeleted: false } player
            ? player
            : null;
    }
}
