namespace Lumora.Client.Login;

/// <summary>Whether the server knows who the player is, and what that is worth.</summary>
public sealed class RealNameInfo
{
    /// <summary>-2 unknown, 0 not verified, 1 being verified, 2 verified.</summary>
    public int verifyState = -2;

    /// <summary>1 once the reward is claimed.</summary>
    public int awardState;
    public string? idCardAward;
    public int idCardPop;
}
