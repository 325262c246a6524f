namespace Lumora.Client.Login;

/// <summary>The kinds of login; <c>Default</c> is the typed id of the developer panel.</summary>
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

/// <summary>The state of a step that runs in parallel with the login.</summary>
public enum ParallelLoginState
{
    NotStarted,
    Doing,
    End,
}
