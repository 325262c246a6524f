namespace Lumora.Client.Economy;

/// <summary>One pack of the revive window.</summary>
public sealed class GameResurrectionItemData(GameResurrectionItemType itemType, bool isBean)
{
    public readonly GameResurrectionItemType itemType = itemType;
    public readonly bool isBean = isBean;

    [CalledByPatches]
    public int index;

    /// <summary>Claims left today, of the free pack only.</summary>
    public long leftNum;
    public long goldNum;

    /// <summary>Golden-bell shields that come with a paid pack.</summary>
    public int jinzhongzhaoNum;

    /// <summary>In premium currency; 0 for a free pack.</summary>
    public int price;
}
