namespace Lumora.Client.Economy;

/// <summary>One of the things that a timed reward gives.</summary>
public sealed class TimedOnlineRewardItem : BaseBehaviour
{
    public Image icon = null!;
    public Text countText = null!;
    public SceneObject okIcon = null!;

    public void UpdateData(RewardInfo reward, bool claimed)
    {
        icon.Sprite = reward.itemType switch
        {
            RewardType.Coin => "reward_pic_coin",
            RewardType.Bean => "reward_pic_bean",
            RewardType.Diamond => "reward_pic_diamonds",
            _ => icon.Sprite,
        };
        countText.Value = App.StringUtils.ConvertToChineseUnit(reward.itemNumber);
        okIcon.SetActive(claimed);
    }
}
