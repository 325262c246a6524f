namespace Lumora.Client.Economy;

/// <summary>How a pack of the revive window is had: for money, as a free revive, or as relief.</summary>
public enum GameResurrectionItemType
{
    付费购买,
    复活礼包,
    救济金,
}
