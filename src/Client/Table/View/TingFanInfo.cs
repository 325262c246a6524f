namespace Lumora.Client.Table;

/// <summary>What a discard leads to in the unlimited games: its best pattern, and what all its waits are worth together.</summary>
public sealed record TingFanInfo(int multi, int fan, int totalMulti);
