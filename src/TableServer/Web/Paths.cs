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

    readonly Dictionary<string, Handler> handlers = [];
    readonly Dictionary<string, (bool ForGuests, string ContentType, Func<string, byte[]?> Read)> folders = [];
    readonly Dictionary<string, (bool ForGuests, Func<WebRequest, string> Write)> pages = [];

    /// <summary>Adds an HTML page for a browser. It needs no login and must change nothing.</summary>
    /// <param name="forGuests">As in <see cref="On"/>.</param>
    public void OnPage(string path, Func<WebRequest, string> page, bool forGuests = false) => pages.Add(path, (forGuests, page));

    /// <summary>Adds a path that needs no login. The handler returns the whole answer.</summary>
    /// <param name="forGuests">As in <see cref="On"/>.</param>
    public void OnAnybody(string path, Func<WebRequest, JsonNode> answer, bool forGuests = false) =>
        handlers.Add(path, new(true, forGuests, request => WebAnswer.Json(Configurations.Write(answer(request)))));

    /// <summary>As above, for an answer that is written already.</summary>
    /// <param name="forGuests">As in <see cref="On"/>.</param>
    public void OnAnybody(string path, Func<WebRequest, WebAnswer> answer, bool forGuests = false) =>
        handlers.Add(path, new(true, forGuests, answer));

    /// <summary>Adds a path for signed-in players. The handler returns the whole answer, see <see cref="Ok"/> and <see cref="Refuse"/>.</summary>
    /// <param name="forGuests">Also answers <see cref="Entrance.Guests"/>, who may be strangers. For them any other path is unknown.</param>
    public void On(string path, Func<WebRequest, JsonNode> answer, bool forGuests = false) =>
        handlers.Add(path, new(false, forGuests, request => WebAnswer.Json(Configurations.Write(answer(request)))));

    /// <summary>As <see cref="On"/>, for an answer that is written already.</summary>
    public void OnDownload(string path, Func<WebRequest, WebAnswer> answer, bool forGuests = false) =>
        handlers.Add(path, new(false, forGuests, answer));

    /// <summary>Serves downloads below a top-level folder, without a login. The handler gets the whole path; null means no such file.</summary>
    /// <param name="forGuests">As in <see cref="On"/>.</param>
    public void OnFiles(string folder, string contentType, Func<string, byte[]?> read, bool forGuests = false) =>
        folders.Add(folder, (forGuests, contentType, read));

    public static JsonObject Ok(JsonNode? data = null) => new() { ["code"] = 0, ["data"] = data ?? new JsonObject() };

    public static JsonObject Refuse(int code = Refused) => new() { ["code"] = code };

    public static JsonObject Refuse(string reason) => Refuse(Refused, reason);

    /// <summary>A refusal that also gives its reason in words, as "msg".</summary>
    public static JsonObject Refuse(int code, string reason) => new() { ["code"] = code, ["msg"] = reason };

    internal bool Serves(string path) => handlers.ContainsKey(path);

    internal WebAnswer Serve(WebRequest request) =>
        pages.TryGetValue(request.Path, out var page) && Admits(request, page.ForGuests)
            ? new WebAnswer(200, "text/html; charset=utf-8", Encoding.UTF8.GetBytes(page.Write(request)))
        : folders.TryGetValue(request.Path.Split('/')[0], out var folder)
        && Admits(request, folder.ForGuests)
        && folder.Read(request.Path) is { } file
            ? new WebAnswer(200, folder.ContentType, file)
        : Answer(request);

    static bool Admits(WebRequest request, bool forGuests) => forGuests || request.Entrance != Entrance.Guests;

    /// <summary>Answers a request that a player sends over his socket. The paths that need no login are not served there.</summary>
    internal WebAnswer Relay(WebRequest request, long uid) =>
        handlers.TryGetValue(request.Path, out var handler) && !handler.Open && Admits(request, handler.ForGuests)
            ? Answer(request, accounts.Find(uid), handler.Answer)
            : unknown;

    WebAnswer Answer(WebRequest request) =>
        !handlers.TryGetValue(request.Path, out var handler) || !Admits(request, handler.ForGuests) ? unknown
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

    /// <param name="Open">Whether it needs no login.</param>
    readonly record struct Handler(bool Open, bool ForGuests, Func<WebRequest, WebAnswer> Answer);
}
