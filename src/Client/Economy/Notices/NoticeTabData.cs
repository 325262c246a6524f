namespace Lumora.Client.Economy;

/// <summary>A tab of the notice window before it is built. Boards and the two fixed pages have no entry.</summary>
public sealed record NoticeTabData(string title, int order, ActivityVO? entry = null);
