/*
 * Offers one blessing on a result window, at a price that follows BLESS_INFO_UPDATE. ShowIcon
 * keeps the button hidden while BlessMgr has no record for blessId. OnClick hands TryBless an
 * action whose callbacks hide the button or the final result, and bring the latter back after the
 * presentation.
 */
namespace Lumora.Client.Economy;

/// <summary>The result windows' button for one fixed blessing. It plays at once on the final result, else when the next round starts.</summary>
public sealed class BlessBuyIcon : BlessEntry
{
    public BlessPrice blessPrice = null!;
    public int blessId = (int)BLESS_ID.结算财神,
        num = 1;

    BlessItemData? data => BlessMgr.Instance.GetBlessData(blessId);

    protected override void OnCreate() => Listen(EventConst.BLESS_INFO_UPDATE, _ => ShowPrice());

    public override void ShowIcon(bool show)
    {
        base.ShowIcon(show && data != null);
        ShowPrice();
    }

    void ShowPrice()
    {
        if (data is { } record)
            blessPrice.UpdatePrice(record.GetPrice(num));
    }

    public void OnClick()
    {
        if (data is not { } record)
            return;
        // Read before the attempt, since a sent blessing makes BlessMgr request new free uses.
        var free = record.CheckFree(num);
        var final = Object.GetComponentInParents<BaseFriendFinalResultWindow>();
        var sent = BlessMgr.Instance.TryBless(
            final == null
                ? new(record, num, play: false, prepare: (_, _) => Ordered())
                : new(record, num, play: true, prepare: (_, _) => final.Object.SetActive(false), complete: (_, _) => ShowAgain(final))
        );
        if (Object.GetComponentInParents<BaseRoundResultWindow>() is { } round)
            round.OnClickBless(sent);
        else
            Statistic.BlessResult(free);
        BlessMgr.Instance.ClickIcon();
    }

    void Ordered()
    {
        // After a recharge this runs much later than the click, when the button may already be
        // destroyed.
        if (this.IsAlive())
            ShowIcon(false);
        GameUtils.ToastTips("购买成功，开局后自动祈福", 2);
    }

    void ShowAgain(BaseWindow result)
    {
        if (!result.IsAlive())
            return;
        result.Object.SetActive(true);
        ShowIcon(true);
    }
}
