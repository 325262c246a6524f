namespace Lumora.Client.Economy;

/// <summary>Shows an item's picture and texts in widgets; called as <c>DisplayUtils.SetItemName(...)</c>.</summary>
public static class ItemDisplay
{
    extension(DisplayUtils)
    {
        /// <summary>A dress-up item's picture is downloaded, and stays hidden until it arrives.</summary>
        public static void SetSpriteNameByItemInfo(BaseItemInfo? info, Image? img, Action? arrived = null)
        {
            if (info == null || img == null)
                return;
            var loader = img as AsyncImage;
            // A downloaded picture is drawn in place of the sprite, so a reused image must drop it.
            loader?.ClearPicture();
            img.Enabled = !info.isCloth;
            if (!info.isCloth)
            {
                DisplayUtils.SetSpriteName(MoneyPicture.Of((RewardType)info.id, info.GetDisplayCnt()) ?? info.icon, img);
                return;
            }
            loader?.SetAsyncUrl(
                info.icon,
                () =>
                {
                    img.Enabled = true;
                    img.SetNativeSize();
                    arrived?.Invoke();
                }
            );
        }

        public static void SetItemName(BaseItemInfo? info, Text? name)
        {
            if (info != null && name != null)
                name.Value = info.name;
        }

        [CalledByPatches]
        public static void SetItemDesc(BaseItemInfo? info, Text? desc)
        {
            if (info != null && desc != null)
                desc.Value = info.desc;
        }

        /// <summary>Shows the days of a dress-up item, or the count of any other.</summary>
        public static void SetItemDetail(BaseItemInfo? info, Text? detail)
        {
            if (info == null || detail == null)
                return;
            var count = info.GetDisplayCnt();
            detail.Value = info.isCloth ? $"{count}天" : App.StringUtils.ConvertToChineseUnit(count);
        }
    }
}
