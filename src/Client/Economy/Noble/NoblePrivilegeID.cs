namespace Lumora.Client.Economy;

/// <summary>What a noble rank improves.</summary>
public enum NoblePrivilegeID
{
    NONE = -1,

    /// <summary>Multiplier of coins bought in the shop.</summary>
    商城兑换金币 = 1,

    /// <summary>Multiplier of beans bought in the shop.</summary>
    商城兑换金豆,

    /// <summary>Extra relief claims: a count, no multiplier.</summary>
    救济金次数,

    /// <summary>Multiplier of the relief.</summary>
    救济金倍数,

    /// <summary>Multiplier of the free coins.</summary>
    免费金币倍数,

    /// <summary>Multiplier of the top-up offered on entering a room.</summary>
    入场金币补充,

    /// <summary>Multiplier of the revive packs.</summary>
    复活礼包折扣,
}
