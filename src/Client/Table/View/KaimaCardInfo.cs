namespace Lumora.Client.Table;

/// <summary>A horse tile and its outcome.</summary>
public sealed record KaimaCardInfo(int Cid, DisplayCardEnum hit)
{
    /// <summary>How a horse is marked, given the local player's payment for it, if there was one.</summary>
    public static DisplayCardEnum HitOf(Bean_Desk_HorseWinInfo? payment) =>
        payment == null ? DisplayCardEnum.HorseMiss
        : payment.Win ? DisplayCardEnum.HorseHit
        : DisplayCardEnum.HorseLose;
}
