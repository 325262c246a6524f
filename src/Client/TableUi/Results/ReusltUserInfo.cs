namespace Lumora.Client.TableUi;

/// <summary>A seated player and that player's result of a Guangdong round, if the server sent one.</summary>
public sealed record ReusltUserInfo(Bean_Desk_PartnerInfo userInfo, Bean_Desk_ResultItemInfo? resultInfo);

/// <summary>The same pair for a Sichuan round.</summary>
public sealed record SCMJReusltUserInfo(Bean_Desk_PartnerInfo userInfo, Bean_Desk_SCMJ_ResultItemInfo? resultInfo);
