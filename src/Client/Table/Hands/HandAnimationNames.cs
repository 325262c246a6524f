namespace Lumora.Client.Table;

/// <summary>The arm animations, named after their clips.</summary>
public static class HandAnimationNames
{
    public const string Saizi = "ss008",
        PlayMah = "ss001",
        PlayMah2 = "ss002",
        Comb = "ss004",
        BuGang2 = "ss001",
        Tanpai = "ss006",
        LiPai = "ss003",
        Pick = "ss007";
}
