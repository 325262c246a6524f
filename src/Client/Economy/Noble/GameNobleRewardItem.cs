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
        originalSize ??= RewardIconImg.Transform.Size;
        FitIcon();
        DisplayUtils.SetSpriteNameByItemInfo(info, RewardIconImg, FitIcon);
        DisplayUtils.SetItemName(info, RewardNameTxt);
        DisplayUtils.SetItemDetail(info, RewardDetailTxt);
    }

    /// <summary>A dress-up item's picture hides the icon while it loads, and arrives far larger than the row.</summary>
    void FitIcon()
    {
        var icon = RewardIconImg.Transform;
        var size = originalSize!.Value;
        icon.Width = size.X;
        icon.Height = size.Y;
        RewardIconImg.Enabled = true;
    }
}
