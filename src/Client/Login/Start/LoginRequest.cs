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
