namespace Lumora.Client.Login;

/// <summary>The state of the player's real-name verification and its reward.</summary>
public sealed class RealNameInfo
{
    /// <summary>-2 unknown, 0 not verified, 1 being verified, 2 verified.</summary>
    public int verifyState = -2;

    /// <summary>1 once the reward is claimed.</summary>
    public int awardState;
    public string? idCardAward;
    public int idCardPop;
}
