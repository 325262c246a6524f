namespace Lumora.Client.Login;

/// <summary>
/// The login's gate for code patches. Downloaded code runs only when it is signed, and until that form exists the gate
/// lets every login pass and says that it is done.
/// </summary>
public sealed class UpdateManager : MonoSingleton<UpdateManager>
{
    /// <summary>True when the login has to wait for a patch.</summary>
    public bool CheckPatch(JsonObject? obj)
    {
        App.LoginManager.UpdateLoginProgress(LoginProgressType.CodePatch, 100);
        return false;
    }
}
