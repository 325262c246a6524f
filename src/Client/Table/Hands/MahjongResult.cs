namespace Lumora.Client.Table;

/// <summary>A discard that an arm plays: how long the table waits for it, and which clip it is.</summary>
public readonly record struct MahjongResult(float waitTime, string actionName);
