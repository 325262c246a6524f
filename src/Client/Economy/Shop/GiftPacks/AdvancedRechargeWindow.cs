namespace Lumora.Client.Economy;

/// <summary>The advanced gift pack.</summary>
public sealed class AdvancedRechargeWindow() : RechargeWindow(ReChargeType.ADVANCED);
