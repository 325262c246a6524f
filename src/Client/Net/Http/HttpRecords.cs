namespace Lumora.Client.Net;

/// <summary>Answer envelope of the newer commands; code 0 is success.</summary>
public sealed class BaseHttpResponse<T>
{
    public int code;
    public T? data;
}

/// <summary>Answer envelope of the older commands.</summary>
public class HttpResult
{
    public int code;
    public long time;
}

public sealed class GetMyInfoResult : HttpResult
{
    public GetMyInfoResultData? data;
}

public sealed class GetMyInfoResultData
{
    public UserInfo? userInfo;
    public ProfileInfo? profileInfo;
}

public sealed class ActivityResult : HttpResult
{
    public ActivityResutData? data;
}

public sealed class ScoreInfoResult : HttpResult
{
    public ScoreInfoResultData? data;
}

public sealed class ScoreInfoResultData
{
    public UserInfo? userInfo;
    public ScoreInfo[]? scoreInfo;
    public int canModifyNickname,
        canModifyHeader;
    public string bigWinInfo = "";
    public int seeMyRecord;

    /// <summary>A player's figures of one game type at one kind of table.</summary>
    public ScoreInfo? GetCurScoreInfoByCategory(long scoreUid, int deskType, int category) =>
        scoreInfo?.FirstOrDefault(score => score.uid == scoreUid && score.category == category && score.deskType == deskType);
}

/// <summary>The server's maintenance notice.</summary>
public sealed class MaintenanceInfo
{
    public string text = "";
}
