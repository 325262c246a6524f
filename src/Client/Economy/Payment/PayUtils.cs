namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public static class PayUtils
{
    /// <summary>What was ordered last; one of the two.</summary>
    public static AppShopVO? CommonPayInfo
    {
        get => Stage.Current.Single<Order>().Item;
        set => Stage.Current.Single<Order>().Item = value;
    }
    public static RechargeItem? CommonPayInfo2
    {
        get => Stage.Current.Single<Order>().Recharge;
        set => Stage.Current.Single<Order>().Recharge = value;
    }

    sealed class Order
    {
        public AppShopVO? Item;
        public RechargeItem? Recharge;
    }

    public static void CommonPay(AppShopVO config) => NotThereYet.Tell("PayUtils.CommonPay");
}
