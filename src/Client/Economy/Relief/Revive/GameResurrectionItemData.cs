namespace Lumora.Client.Economy;

public enum GameResurrectionItemType
{
    付费购买,
    复活礼包,
    救济金,
}

/// <summary>One pack of the revive window.</summary>
public sealed class GameResurrectionItemData(GameResurrectionItemType itemType, bool isBean)
{
    public readonly GameResurrectionItemType itemType = itemType;
    public readonly bool isBean = isBean;
    public int index;

    /// <summary>Claims left today, of the free pack only.</summary>
    public long leftNum;
    public long goldNum;

    /// <summary>Golden-bell shields that come with a paid pack.</summary>
    public int jinzhongzhaoNum;

    /// <summary>In premium currency; 0 for a free pack.</summary>
    public int price;
}

/// <summary>What a paid revive pack gives and costs.</summary>
public sealed record GameRescurrectionCoinData(long gold, int price, bool isBean, int jinzhongzhaoNum);
