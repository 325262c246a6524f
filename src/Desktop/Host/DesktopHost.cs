using System.Text.Json.Nodes;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.Platform;
using Lumora.Engine;

namespace Lumora.Desktop.Host;

/// <summary>
/// The desktop replacement for the phone's host program: it carries out the game's commands and refuses those that a desktop cannot.
/// Asynchronous answers are never delivered during a call, but in a later frame when the game is ready. This file: command dispatch
/// and the answer queue.
/// </summary>
public sealed partial class DesktopHost : IHostBridge, IDisposable
{
    readonly Stage stage = Stage.Current;
    readonly Dictionary<string, Func<JsonNode?, string>> commands;
    readonly Queue<Action> answers = new(),
        loginAnswers = new();
    readonly PictureChooser pictures;
    readonly HostSettings settings;
    readonly bool debug;

    /// <summary>Takes the place of the host on the current stage.</summary>
    /// <param name="debug">Shows the developer's panel.</param>
    /// <param name="settings">Pages of this deployment.</param>
    public DesktopHost(bool debug = false, HostSettings? settings = null)
    {
        this.debug = debug;
        this.settings = settings ?? new();
        pictures = new(stage, file => Answer(ReceiveType.AvatarPath, file), Toast);
        commands = Handlers();
        stage.Single<HostConnection>().Bridge = this;
        stage.InputStep += ShowWhetherOpen;
        stage.InputStep += Deliver;
        answers.Enqueue(ReportIdentity);
        var open = stage.Single<OpenGame>();
        (open.LetIn, open.OpenHere, open.Manage) = (LetIn, OpenHere, AskToClose);
    }

    /// <summary>Raised for each command, for tests and developers. The parameters may contain secrets.</summary>
    public event Action<string, JsonNode?>? Heard;

    /// <summary>Replies that a test substitutes for the real ones.</summary>
    public Dictionary<string, string> Replies { get; } = [];

    /// <summary>The game was opened by a link, such as a friend's invitation.</summary>
    public void OpenLink(string link) => Answer(ReceiveType.SHAREURL_QUERY, Uri.UnescapeDataString(link).TrimEnd('/'));

    public string Command(string json)
    {
        var message = JsonNode.Parse(json);
        var type = (string?)message?["type"] ?? "";
        Heard?.Invoke(type, message?["param"]);
        if (Replies.TryGetValue(type, out var wanted))
            return wanted;
        if (!commands.TryGetValue(type, out var command))
        {
            if (HostReplies.Of(type) is { } reply)
                return reply;
            stage.Log.Warn($"The desktop host does not know the command \"{type}\".");
            return "";
        }
        try
        {
            return command(message!["param"]);
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            // A failing system service must not crash the game. Its message may contain the request, so it is not logged.
            stage.Log.Warn($"The desktop host could not do \"{type}\": {e.GetType().Name}");
            return "";
        }
    }

    /// <summary>Reads a file shipped with the game, by its path below the bundle folder.</summary>
    public byte[]? LoadFile(string path) => HostReplies.FileOf(path) is { } file ? File.ReadAllBytes(file) : null;

    // ---- answers to the game ----

    /// <summary>Queues a message for the game, delivered in a later frame.</summary>
    public void Answer(string type, string param = "") =>
        answers.Enqueue(() => App.MainController.ReceiveJava(new JsonObject { ["type"] = type, ["param"] = param }.ToJsonString()));

    void Toast(string text) => answers.Enqueue(() => GameUtils.ToastTips(text));

    /// <summary>Without a token the login has failed.</summary>
    void LoginAnswer(string? token) =>
        loginAnswers.Enqueue(() =>
        {
            if (token == null)
                LoginScreen?.OnDozLoginFail();
            else
                LoginScreen?.OnDozLoginSuccess(token);
        });

    static LoadingView? LoginScreen => App.ViewManager.GetView<LoadingView>(ViewConst.Loading);

    void Deliver()
    {
        if (answers.Count == 0 && loginAnswers.Count == 0 || !App.MainController.hasInit)
            return;
        for (var count = answers.Count; count > 0; count--)
            answers.Dequeue()();
        // After a logout the login screen may still be loading.
        if (LoginScreen is { Ready: true })
            for (var count = loginAnswers.Count; count > 0; count--)
                loginAnswers.Dequeue()();
    }
}
