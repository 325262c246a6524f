/*
 * Fills the detail view from one item: Show stores it in Shown, writes the texts and the button,
 * and switches between picture and sample by kind. Subclasses call Show and let their buttons act
 * on Shown. UpdateLeftTime ends each Show and can be repeated as time passes, because it needs
 * nothing but Shown.
 */
namespace Lumora.Client.Economy;

/// <summary>One item shown flat: its picture or sample, name, description, time, and a button with the price or "use".</summary>
public abstract class ClothDetail : BaseBehaviour
{
    public Text title = null!,
        des = null!,
        time = null!,
        useWz = null!;
    public Image usePic = null!;
    public AsyncImage icon = null!;
    public WornSample sample = null!;

    protected UserClothItemData? Shown { get; private set; }

    /// <summary>A desk's picture opens large.</summary>
    public void OnClickIcon()
    {
        if (Shown?.type != ClothType.Desk)
            return;
        Statistic.SkinTriedOn(ClothType.Desk, Shown.id);
        // Without an item id, PreviewWindow shows the flat picture instead of the 3D desk.
        App.WindowManager.Open(WindowConst.PreviewWindow, Shown.preUrl);
    }

    protected void Show(UserClothItemData item)
    {
        Shown = item;
        title.Value = item.name;
        // The text carries a backslash followed by "n" as two characters, which become a real line
        // break here.
        des.Value = App.StringUtils.ReplaceJsonStr(item.appDes).Replace("\\n", "\n");
        var priced = !item.canUse && item.sellType != GetClothType.OnlyVip;
        useWz.Value =
            priced ? App.StringUtils.ConvertToChineseUnit(item.price)
            : item.canUse ? "使 用"
            : "开通会员";
        usePic.Object.SetActive(priced);
        usePic.Sprite = NewSkinMgr.Instance.GetPriceIconByType(item.sellType) is { Length: > 0 } currency ? currency : "ticket";
        sample.Show(item);
        // The picture is cleared first, so that the previous desk is not left standing while the
        // new one loads.
        icon.ClearPicture();
        icon.Object.SetActive(item.type == ClothType.Desk);
        if (item.type == ClothType.Desk)
            icon.SetAsyncUrl(item.icon);
        UpdateLeftTime();
    }

    protected virtual void UpdateLeftTime() =>
        time.Value = Shown?.SecondsLeft is > 0 and var left
            ? "剩余时间: " + App.DateUtils.GetFormatBySecond(left, DateStyle.DaysOrClock)
            : "";
}
