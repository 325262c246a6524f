namespace Lumora.Client.Login;

/// <summary>A login step with its weight and its progress from 0 to 1.</summary>
public sealed class LoginProgressInfo(LoginProgressType type, float count)
{
    public LoginProgressType progressType = type;
    public float count = count,
        percent;
}
