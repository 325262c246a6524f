/*
 * Asks for notices, configurations and activities, and sends in feedback. Each method only names
 * the event, the address and the fields, and the answer arrives later under that event. The
 * board's reward goes through Claim rather than Ask.
 */
namespace Lumora.Client.Net;

/// <summary>Commands for what the server tells: notices, configurations and the feedback form.</summary>
public static partial class MahjongHttpCmd
{
    [CalledByPatches]
    public static void RunMsgGet() => Ask(HttpMsg.HTTP_RUN_MSG_GET, UrlData.HTTP_RUN_MSG_GET);

    public static void AppBoardGet(string channel) => Ask(HttpMsg.APP_BOARD_GET, UrlData.APP_BOARD_GET, ("channel", channel));

    [CalledByPatches]
    public static void AppBoardAward(string channel, int id) =>
        Claim(HttpMsg.APP_BOARD_AWARD, UrlData.APP_BOARD_AWARD, ("channel", channel), ("id", id));

    public static void GetFeedbackConfig() => Ask(HttpMsg.FEEDBACK_CONFIG, UrlData.HTTP_FEEDBACK_CONFIG);

    /// <summary>
    /// Each entry of the caller's dictionary becomes a field under its own key, so the caller
    /// decides what the form contains.
    /// </summary>
    public static void CommitFeedback(Dictionary<string, object?> data) =>
        AskAloud(HttpMsg.FEEDBACK_COMMIT, UrlData.HTTP_FEEDBACK_COMMIT, [.. data.Select(field => (field.Key, field.Value))]);

    public static void GetCommonActivity(int id) =>
        Ask(HttpPriority.Game, HttpMsg.GetCommonActivity, UrlData.GetCommonActivity, ("id", id));

    /// <summary>Requests one configuration, or several with comma-separated names.</summary>
    public static void Config(string name, HttpPriority priority) =>
        Ask(priority, HttpMsg.HTTP_CONFIG, UrlData.HTTP_CONFIG, ("name", name));
}
