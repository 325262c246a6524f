namespace Lumora.Client.Economy;

/// <summary>A reward to show. Of a dress-up item the number is hours, and the picture comes from an address.</summary>
public sealed class RewardInfo(
    RewardType itemType,
    long itemNumber,
    string desc = "",
    string url = "",
    float scale = 1,
    int itemID = 0,
    string title = ""
)
{
    /// <summary>Special description: the coins were needed for a match, which starts when they are claimed.</summary>
    public const string QuickStart = "quick_start";

    public RewardType itemType = itemType;
    public long itemNumber = itemNumber;
    public string desc = desc,
        iconUrl = url,
        bubbleDesc = "",
        title = title;

    /// <summary>The picture of what is neither money nor an item of the bag.</summary>
    public string? sprite;
    public float scale = scale;
    public int itemID = itemType == RewardType.ItemCloth ? itemID : (int)itemType;

    public RewardInfo(BaseItemInfo item)
        : this(item.isCloth ? RewardType.ItemCloth : (RewardType)item.id, item.GetDisplayCnt(), item.name, item.icon, 1, item.id) =>
        bubbleDesc = item.desc;

    public static RewardInfo Shields(int count) =>
        new(RewardType.None, count, title: "金钟罩") { sprite = "golden-bell", bubbleDesc = "每个可抵挡本局一次被胡的输分" };

    public void SetItemBubbleDesc(string newDesc) => bubbleDesc = newDesc;

    public static string GetName(RewardType type) =>
        type switch
        {
            RewardType.Coin => "金币",
            RewardType.Diamond => "钻石",
            RewardType.Ticket => "翠岭币",
            RewardType.Bean => "金豆",
            _ => "游戏道具",
        };
}
