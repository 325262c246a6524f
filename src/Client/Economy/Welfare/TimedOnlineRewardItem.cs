/*
 * Draws one reward's picture, amount and claimed mark.
 */
namespace Lumora.Client.Economy;

/// <summary>One of the things that a timed reward gives.</summary>
public sealed class TimedOnlineRewardItem : BaseBehaviour
{
    public Image icon = null!;
    public Text countText = null!;
    public SceneObject okIcon = null!;

    public void UpdateData(RewardInfo reward, bool claimed)
    {
        // Without a picture for this type and amount, the sprite already shown stays instead of
        // being replaced by null.
        icon.Sprite = MoneyPicture.Of(reward.itemType, reward.itemNumber) ?? icon.Sprite;
        countText.Value = App.StringUtils.ConvertToChineseUnit(reward.itemNumber);
        okIcon.SetActive(claimed);
    }
}
