namespace Lumora.Client.Net;

/// <summary>
/// A request that moves money. It goes out once, however often the player presses. After it the balances are loaded, and then
/// <see cref="Reload"/> runs, whether the server has granted it, has refused it or its answer is lost.
/// </summary>
public sealed class Claim<T>(string path, string? name = null) : Request<T>(path, name)
    where T : class
{
    /// <summary>Loads what else the claim changes, such as the list in which it stands.</summary>
    public Action? Reload { get; init; }

    /// <summary>Call before <see cref="Request{T}.Ask"/>: what is granted is then handled even if the window that asked has closed by then.</summary>
    public void Handle(Action<T> granted) =>
        MoneyRequests.Handle(
            Name,
            body =>
            {
                if (Read(body) is { } data)
                    granted(data);
            }
        );

    protected override void Send(HttpPriority priority, (string Key, object? Value)[] values) =>
        MoneyRequests.Send(Name, Path + string.Concat(values), () => base.Send(priority, values), Reload);
}
