namespace Lumora.Client.Economy;

/// <summary>The carnival's plain message.</summary>
public sealed class CarnivalTipsWindow : CarnivalDialog;
