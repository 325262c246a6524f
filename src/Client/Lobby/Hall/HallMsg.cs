namespace Lumora.Client.Lobby;

/// <summary>Names of the lobby's events; none has a payload.</summary>
public static class HallMsg
{
    public const string ENTER_TIME_WRONG = "ENTER_TIME_WRONG",
        ENTER_LOCKED = "ENTER_LOCKED",
        UPDATE_MAIL_TITLE = "UPDATE_MAIL_TITLE",
        UPDATE_WELFARE_DAILY_COUNT = "UPDATE_WELFARE_DAILY_COUNT",
        QUICK_START_GAME = "QUICK_START_GAME";
}
