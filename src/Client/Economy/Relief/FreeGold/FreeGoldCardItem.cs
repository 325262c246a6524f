/*
 * Draws one daily offer and acts on a tap. UpdateData keeps the offer in info and fills the card
 * from it; GetIconUrl and OnClick read that field, so UpdateData has to run before them. A tap
 * goes on to FreeGoldMgr, which claims a free offer or orders a pack. Nothing here redraws the
 * card afterwards; that takes another UpdateData.
 */
namespace Lumora.Client.Economy;

/// <summary>One daily offer: its amount, its limit, and the button that claims or buys it.</summary>
public sealed class FreeGoldCardItem : Component
{
    // The picture server's numbers of the two currencies.
    const int CoinPicture = 1,
        BeanPicture = 4;
    const string ClaimsADay = "pic_xlc",
        PurchasesADay = "pic_xgc";

    /// <summary>The amounts from which a picture server has a larger heap.</summary>
    static readonly long[] CoinSteps = [450_000, 980_000, 2_200_000, 5_000_000, 30_000_000],
        BeanSteps = [450_000_000, 1_000_000_000, 2_000_000_000, 5_000_000_000, 30_000_000_000];

    public AsyncImage icon = null!;
    public Image limitBg = null!;
    public Text limitNum = null!,
        awardTxt = null!,
        buyBtnTxt = null!,
        saleLabel = null!;
    public SceneObject buyBtn = null!,
        boughtTxt = null!,
        saleGroup = null!;

    FreeGoldMgr.FreeGoldItem info = null!;

    public void UpdateData(FreeGoldMgr.FreeGoldItem offer)
    {
        info = offer;
        var cfg = offer.cfg;
        var privilegeMulti = NobleModel.GetPrivilegeMulti(NoblePrivilegeID.免费金币倍数);
        limitBg.Object.SetActive(cfg.appDailyLimit > 0);
        limitNum.Object.SetActive(cfg.appDailyLimit > 0);
        limitBg.Sprite = cfg.IsFree ? ClaimsADay : PurchasesADay;
        limitNum.Value = $"{cfg.appDailyLimit}次";
        buyBtnTxt.Value = cfg.IsFree ? "免  费" : $"{cfg.price} 元";
        var amount = privilegeMulti * cfg.awardNum;
        awardTxt.Value = App.StringUtils.ConvertToChineseUnit(amount) + TicketOffer.Name(cfg.IsBean);
        // Left never falls below 0, so exactly one of the button and the bought label is active.
        buyBtn.SetActive(offer.Left > 0);
        boughtTxt.SetActive(offer.Left < 1);
        HandleSale(privilegeMulti);
        // The bundled picture is the placeholder; it stays when no picture server is configured.
        icon.Sprite = cfg.IsBean ? MoneyPicture.OfBeans(amount) : MoneyPicture.OfCoins(amount);
        // A host equal to that of fresh ClientSettings counts as not configured.
        if (Stage.Single<ClientSettings>().DeliveryHost != new ClientSettings().DeliveryHost)
            icon.SetAsyncUrl(GetIconUrl());
    }

    public string GetIconUrl()
    {
        var (picture, steps) = info.cfg.IsBean ? (BeanPicture, BeanSteps) : (CoinPicture, CoinSteps);
        // Pictures are numbered from 1, plus one for each step reached: 1,000,000 coins pass
        // 450,000 and 980,000 and get picture 3. Five steps make 6 the highest.
        return GameUtils.GetIconUrl(picture, 1 + steps.Count(step => info.cfg.awardNum >= step));
    }

    public void OnClick()
    {
        if (MatchGuard.RefusesNow())
            return;
        // Left is checked again because buyNum can change after the card was drawn; at 0 the tap
        // does nothing.
        if (info.Left > 0 && info.cfg.IsFree)
            App.FreeGoldMgr.GetFreeGoldAward(info.cfg.IsBean);
        else if (info.Left > 0)
            App.FreeGoldMgr.BuyFreeGoldAward(info);
    }

    void HandleSale(int privilegeMulti)
    {
        saleGroup.SetActive(privilegeMulti > 1);
        saleLabel.Value = $"{privilegeMulti}倍";
    }
}
