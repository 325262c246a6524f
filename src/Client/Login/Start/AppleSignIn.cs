namespace Lumora.Client.Login;

/// <summary>
/// The result of the iPhone's sign-in. Its token and code are secrets, so this is not a record type, whose ToString would print them.
/// </summary>
public sealed class AppleSignIn
{
    /// <summary>Null when the sign-in succeeded.</summary>
    public string? error;
    public string displayName = "",
        userId = "",
        identityToken = "",
        authorizationCode = "";
}
