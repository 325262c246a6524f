namespace Lumora.Client.Login;

/// <summary>How somebody signs in: by a typed id, an account elsewhere, this device, or what an earlier login left.</summary>
public enum LoginRequestType
{
    Default,
    Apple,
    Guest,
    Weixin,
    WxSession,
    AppleSession,
    Doz,
}

/// <summary>One attempt to sign in. Its texts are secrets.</summary>
public sealed class LoginRequest
{
    public string authCode = "",
        code = "",
        refresh = "",
        userId = "",
        clientData = "";
    public LoginRequestType type;
}

/// <summary>The button that was pressed, while consent is still awaited.</summary>
public enum LoginType
{
    Unknow,
    WeiXin,
    Guest,
    Apple,
    DOZ,
}

/// <summary>What must have come before the player can be let in.</summary>
public enum ParallelLoginState
{
    NotStarted,
    Doing,
    End,
}
