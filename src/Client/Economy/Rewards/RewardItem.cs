using System.Numerics;

namespace Lumora.Client.Economy;

/// <summary>One cell of the reward pop-up; a tap shows what the reward is good for.</summary>
public sealed class RewardItem : BaseBehaviour
{
    /// <summary>Milliseconds for which the explanation stays.</summary>
    const int BUBBLE_AUTO_HIDE_TIME = 5000;
    const int ClothNameSize = 20,
        ClothNameY = -90,
        MoneyLift = 10;

    /// <summary>Above the reward window's own 80.</summary>
    const int SortingOrder = 82;

    public Text Num = null!,
        itemName = null!,
        itemTime = null!,
        bubbleDescText = null!;
    public AsyncImage icon = null!;
    public SceneObject bubbleObj = null!;

    int selfItemIndex;

    public void UpdateData(RewardInfo? info, int index)
    {
        if (info == null)
        {
            Log.Debug("Error: RewardItem.UpdateData RewardInfo is Null");
            return;
        }
        selfItemIndex = index;
        Listen(EventConst.OnRewardItemClick, OnRewardItemClickMsgReceive);
        itemName.Value = itemTime.Value = "";
        Num.Value = App.StringUtils.ConvertToChineseUnit(info.itemNumber, 2);
        var cloth = info.itemType == RewardType.ItemCloth;
        if (cloth)
            ShowCloth(info);
        else
            ShowGoods(info.itemType, info.itemNumber, info.sprite);
        Num.Object.SetActive(!cloth);
        // Photographs of dress-up items all fill their place.
        icon.Transform.LocalScale = Vector3.One * (cloth ? 1 : info.scale);
        this.SortOutsideTable(true, SortingOrder, WindowSorting.TopLayer);
        SetBubbleDesc(info.bubbleDesc);
        HideBubbleDesc();
        if (info.title != "")
            itemName.Value = info.title;
    }

    public void SetBubbleDesc(string text) => bubbleDescText.Value = text;

    public void ShowBubbleDesc() => bubbleObj.SetActive(true);

    public void HideBubbleDesc() => bubbleObj.SetActive(false);

    protected override void OnDisable()
    {
        // Not left to OnDestroy, which comes only at the end of the frame.
        TimerManager.Instance.clearTimer(HideBubbleDesc);
        base.OnDisable();
    }

    void ShowCloth(RewardInfo info)
    {
        itemName.Value = info.desc;
        itemName.FontSize = ClothNameSize;
        App.DisplayUtils.SetLocalPosY(itemName.Transform, ClothNameY);
        App.DisplayUtils.SetLocalPosY(icon.Transform, 0);
        ClothIcon.Fit(icon, UserClothMgr.Instance.GetItemById(ClothType.None, info.itemID)?.type ?? ClothType.Frame);
        icon.SetAsyncUrl(info.iconUrl);
        // The number of a dress-up item is its time in hours.
        if (info.itemNumber >= 24)
            itemTime.Value = $"{info.itemNumber / 24}天";
    }

    void ShowGoods(RewardType type, long amount, string? sprite)
    {
        var money = MoneyPicture.Of(type, amount);
        var entry = money == null ? App.BagManager.GetItemCfgById(BagManager.BagIdOf((int)type)) : null;
        DisplayUtils.SetSpriteName(sprite ?? money ?? entry.Text("icon"), icon);
        // Money lies on the ground of its picture, an item fills it.
        App.DisplayUtils.SetLocalPosY(icon.Transform, money != null ? MoneyLift : 0);
        itemName.Value = money != null ? RewardInfo.GetName(type) : entry.Text("desc");
    }

    void OnRewardItemClick()
    {
        if (bubbleDescText.Value == "")
            return;
        ShowBubbleDesc();
        TimerManager.Instance.clearTimer(HideBubbleDesc);
        TimerManager.Instance.doOnce(BUBBLE_AUTO_HIDE_TIME, HideBubbleDesc);
        App.MessageCenter.Dispatch(EventConst.OnRewardItemClick, selfItemIndex);
    }

    void OnRewardItemClickMsgReceive(object? index)
    {
        if (!Equals(index, selfItemIndex))
            HideBubbleDesc();
    }
}
