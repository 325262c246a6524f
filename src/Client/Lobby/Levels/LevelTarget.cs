namespace Lumora.Client.Lobby;

/// <summary>One goal of a level, or what was reached of it. For a scoring pattern the count is the pattern's id.</summary>
public readonly record struct LevelTarget(TargetType targetType, int targetCount);
