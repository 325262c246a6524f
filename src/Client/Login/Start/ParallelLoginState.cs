namespace Lumora.Client.Login;

/// <summary>The state of a step that runs in parallel with the login.</summary>
public enum ParallelLoginState
{
    NotStarted,
    Doing,
    End,
}
