/*
 * Draws one suit's header and decides what a click on it does. SetData keeps the suit and the
 * window and reduces ownership and wear to curState. OnClick acts on that stored state, not on the
 * live item, so SetData has to run before the first click and again whenever the suit's data
 * changes. The outcome is a toast, a question before wearing, or the purchase window.
 */
namespace Lumora.Client.Economy;

/// <summary>A suit's header in the skin shop; a click buys, renews or wears the whole suit.</summary>
public sealed class NewSkinBgRender : Component
{
    public enum SuitState
    {
        尚未获得,
        时限拥有_未使用,
        时限拥有_使用中,
        永久拥有_未使用,
        永久拥有_使用中,
    }

    public ClothIcon icon = null!;
    public Text nameTxt = null!,
        timeTxt = null!;
    public SceneObject useFlag = null!,
        descGroup = null!;
    public PriceRender priceRender = null!;

    NewSkinWindow attachment = null!;
    UserClothItemData innerData = null!;
    SuitState curState;

    public void SetData(UserClothItemData suit, NewSkinWindow window)
    {
        innerData = suit;
        attachment = window;
        Object.Name = $"item{suit.id}";
        // unLockTime counts only while canUse holds: an end date of 1700000000 with canUse false
        // becomes 0 and gives 尚未获得, while -1 with canUse true and isUse false gives 永久拥有_未使用.
        curState = (suit.canUse ? suit.unLockTime : 0) switch
        {
            > 0 => suit.isUse ? SuitState.时限拥有_使用中 : SuitState.时限拥有_未使用,
            < 0 => suit.isUse ? SuitState.永久拥有_使用中 : SuitState.永久拥有_未使用,
            _ => SuitState.尚未获得,
        };
        nameTxt.Value = suit.name;
        icon.Show(suit);
        timeTxt.Value = suit is { canUse: true, unLockTime: > 0 }
            ? App.DateUtils.GetFormatBySecond(suit.unLockTime * 1000, DateStyle.MonthAndDay) + "到期"
            : "";
        useFlag.SetActive(suit.isUse);
        descGroup.SetActive(!suit.canUse && NewSkinMgr.Instance.CheckCanBuy(suit));
        priceRender.SetData(suit.sellType, suit.price);
    }

    public void OnClick()
    {
        var skins = NewSkinMgr.Instance;
        switch (curState)
        {
            case SuitState.永久拥有_使用中:
                GameUtils.ToastTips("已使用该装扮", 1.5f);
                break;
            case SuitState.永久拥有_未使用:
                skins.Report(Statistic.SkinAction.Worn, innerData);
                // The window's RefreshView goes along as the callback of Use; it rebuilds the
                // headers, which computes curState anew.
                GameUtils.ShowSysTipsNew(
                    PopUpType.NORMAL,
                    $"是否切换至{Highlighted(innerData.fullName)}？",
                    sureCallBack: () => skins.Use(innerData, attachment.RefreshView),
                    cancelCallBack: () => { },
                    sureLabel: "是",
                    cancelLabel: "否"
                );
                break;
            // Not owned, or only for a time: the player can buy it or renew it.
            default:
                skins.Report(Statistic.SkinAction.Offered, innerData);
                if (skins.CheckCanBuy(innerData))
                    skins.OpenBuyWindow(innerData);
                break;
        }
    }
}
