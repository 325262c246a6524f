namespace Lumora.Client.Economy;

/// <summary>Shows the delivery details once more before the claim is sent.</summary>
public sealed class CarnivalConfirmReceiverInfoWindow : CarnivalDialog;
