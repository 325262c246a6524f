namespace Lumora.Client.Economy;

/// <summary>The first-recharge gift pack.</summary>
public sealed class FirstRechargeWindow() : RechargeWindow(ReChargeType.FIRST);
