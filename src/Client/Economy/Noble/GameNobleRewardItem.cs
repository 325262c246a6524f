using System.Numerics;

namespace Lumora.Client.Economy;

/// <summary>One item of a noble level's gift.</summary>
public sealed class GameNobleRewardItem : BaseBehaviour
{
    public AsyncImage RewardIconImg = null!;
    public Text RewardNameTxt = null!,
        RewardDetailTxt = null!;

    Vector2? originalSize;

    public void UpdateData(BaseItemInfo? info)
    {
        if (info == null)
        {
            Log.Debug("Error: GameNobleRewardItem.UpdateData RewardInfo is Null");
            return;
        }
        // A dress-up item's picture may have hidden and resized the icon.
        var icon = RewardIconImg.Transform;
        originalSize ??= icon.Size;
        (icon.Width, icon.Height, RewardIconImg.Enabled) = (originalSize.Value.X, originalSize.Value.Y, true);
        RewardIconImg.ClearPicture();
        DisplayUtils.SetSpriteNameByItemInfo(info, RewardIconImg);
        DisplayUtils.SetItemName(info, RewardNameTxt);
        DisplayUtils.SetItemDetail(info, RewardDetailTxt);
    }
}
