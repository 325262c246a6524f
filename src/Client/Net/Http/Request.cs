using System.Runtime.CompilerServices;

namespace Lumora.Client.Net;

/// <summary>
/// Something that the server can be asked, declared once in a static field: <c>Request&lt;Gifts&gt; List = new("vmr/gift/list")</c>. The
/// answer's data come as a <typeparamref name="T"/>, a record or a <see cref="JsonNode"/>. The player is told why he does not get what he
/// has asked for.
/// </summary>
/// <param name="name">The event that brings the answer's text; the path when it has no name of its own.</param>
public class Request<T>(string path, string? name = null)
    where T : class
{
    readonly ConditionalWeakTable<object, Listener> listeners = [];

    public string Name { get; } = name ?? path;

    /// <summary>The game's words for a refusal by its code. Null leaves it to the server's; none are for what a window tells by itself.</summary>
    public Func<int, string?> Refusal { get; init; } = _ => null;

    /// <summary>What the player reads when neither has words.</summary>
    public string Failure { get; init; } = "操作失败，请稍后再试";

    protected internal string Path => path;

    /// <summary>Asks for the player: what waits in the background comes later, and a refusal is told.</summary>
    public void Ask(params (string Key, object? Value)[] values) => Send(HttpPriority.Click, values);

    /// <summary>Asks in the background, where a refusal is nobody's concern.</summary>
    public void Load(params (string Key, object? Value)[] values) => Send(HttpPriority.Default, values);

    /// <summary>Hears every answer until the component is destroyed or its window closes.</summary>
    /// <param name="failed">The server has refused, or its answer is lost.</param>
    public void Listen(object component, Action<T> answered, Action? failed = null)
    {
        // One for each component, since a window that is opened again listens again.
        var listener = listeners.GetValue(component, _ => new(Name));
        (listener.Answered, listener.Failed) = (answered, failed);
        App.MessageCenter.AddListenerByTarget(Name, listener.OnAnswer, component);
        App.MessageCenter.AddListenerByTarget(HttpMsg.HttpError, listener.OnHttpError, component);
    }

    /// <summary>The data of an answer's text; null when the server has refused.</summary>
    public static T? Read(object? body) =>
        Json.Parse(body) is JsonObject answer && answer.Int("code", -1) == 0 ? Json.To<T>(answer.Get("data") ?? new JsonObject()) : null;

    protected virtual void Send(HttpPriority priority, (string Key, object? Value)[] values) =>
        App.Http.Send(
            Name,
            path,
            values.ToDictionary(value => value.Key, value => value.Value),
            true,
            priority,
            priority == HttpPriority.Click ? TellRefusal : null
        );

    void TellRefusal(string text)
    {
        if (Read(text) != null)
            return;
        var answer = Json.Parse(text);
        var words = Refusal(answer.Int("code", -1)) ?? answer.Text("msg", Failure);
        if (words.Length > 0)
            GameUtils.ToastTips(words);
    }

    sealed class Listener(string name)
    {
        public Action<T>? Answered;
        public Action? Failed;

        public void OnAnswer(object? body)
        {
            if (Read(body) is { } data)
                Answered?.Invoke(data);
            else
                Failed?.Invoke();
        }

        public void OnHttpError(object? command)
        {
            if (command is string lost && lost == name)
                Failed?.Invoke();
        }
    }
}
