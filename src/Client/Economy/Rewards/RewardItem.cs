namespace Lumora.Client.Economy;

/// <summary>One reward of the pop-up; a tap tells what it is good for.</summary>
public sealed class RewardItem : BaseBehaviour
{
    const float BubbleTime = 5;

    public Text Num = null!,
        itemName = null!,
        bubbleDescText = null!;
    public AsyncImage icon = null!;
    public SceneObject bubbleObj = null!;

    int bubble;

    public void UpdateData(RewardInfo info)
    {
        var cloth = info.itemType == RewardType.Cloth;
        Num.Value =
            !cloth ? "+" + App.StringUtils.ConvertToChineseUnit(info.itemNumber, 2)
            : info.itemNumber >= 24 ? $"{info.itemNumber / 24}天"
            : "";
        var known = info.itemType switch
        {
            RewardType.Coin => "coin",
            RewardType.Diamond => "diamond",
            RewardType.Ticket => "premium",
            RewardType.Bean => "bean",
            _ => "",
        };
        var item = known == "" && !cloth ? App.BagManager.GetItemCfgById(info.itemID) : null;
        if (cloth)
            icon.SetAsyncUrl(info.iconUrl);
        else
            icon.Sprite = known != "" ? $"goods-{known}-3" : item.Text("icon", "gift-gold");
        icon.Transform.LocalScale = new(info.scale);
        itemName.Value =
            info.title != "" ? info.title
            : cloth ? info.desc
            : known != "" ? RewardInfo.GetName(info.itemType)
            : item.Text("desc");
        bubbleDescText.Value = info.bubbleDesc != "" ? info.bubbleDesc : UseOf(info.itemType, item);
    }

    static string UseOf(RewardType type, JsonNode? item) =>
        type switch
        {
            RewardType.Coin => "用于金币场玩法输赢结算",
            RewardType.Diamond => "可在商城兑换金币和道具",
            RewardType.Ticket => "可兑换金币、金豆等道具",
            RewardType.Bean => "用于无限胡不洗牌输赢结算",
            _ => item.Text("info"),
        };

    void OnRewardItemClick()
    {
        if (bubbleDescText.Value == "")
            return;
        foreach (var other in Transform.Parent!.Object.GetComponentsInChildren<RewardItem>())
            other.bubbleObj.SetActive(other == this);
        var own = ++bubble;
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(BubbleTime)
                .AppendCallback(() =>
                {
                    if (own == bubble)
                        bubbleObj.SetActive(false);
                })
        );
    }
}
