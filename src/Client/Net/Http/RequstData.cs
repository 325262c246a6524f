namespace Lumora.Client.Net;

/// <summary>
/// A queued HTTP request. Sorts by priority, highest first, then by fewest time-outs. Of the others, those go first that decide how the
/// player is greeted: on a slow line he is busy by the time the last one is answered.
/// </summary>
public sealed class RequstData(
    int postId,
    string type,
    string httpSubUrl,
    Dictionary<string, object?>? gameParams,
    HttpPriority priority,
    Action<string>? onFinishedAction
) : IComparable<RequstData>
{
    public readonly int postId = postId;
    public readonly bool needRetry = HttpMsg.IsMsgNeedRetry(type),
        isForGreeting = HttpMsg.IsForGreeting(type);
    public readonly string type = type,
        httpSubUrl = httpSubUrl;
    public readonly Dictionary<string, object?>? gameParams = gameParams;
    public readonly HttpPriority priority = priority;
    public readonly Action<string>? onFinishedAction = onFinishedAction;

    /// <summary>Number of time-outs so far.</summary>
    public int failTimes;

    public bool AsksTheSameAs(RequstData other) =>
        type == other.type
        && httpSubUrl == other.httpSubUrl
        && HttpManager.SerializeSimpleForm(gameParams) == HttpManager.SerializeSimpleForm(other.gameParams);

    /// <summary>One request for this one, which still waits, and a newer one that asks the same. Its answer is as new as that of the newer one.</summary>
    public RequstData With(RequstData newer) =>
        new(
            newer.postId,
            type,
            httpSubUrl,
            gameParams,
            priority > newer.priority ? priority : newer.priority,
            // An action that both have runs once.
            onFinishedAction - newer.onFinishedAction + newer.onFinishedAction
        );

    public int CompareTo(RequstData? other) =>
        other == null ? -1
        : priority != other.priority ? other.priority.CompareTo(priority)
        : failTimes != other.failTimes ? failTimes.CompareTo(other.failTimes)
        : other.isForGreeting.CompareTo(isForGreeting);
}
