namespace Lumora.Client.Economy;

/// <summary>The special-offer gift pack.</summary>
public sealed class GratiaRechargeWindow() : RechargeWindow(ReChargeType.GRATIA);
