namespace Lumora.Client.Table;

/// <summary>How a seat's blood battle ended, and as which winner.</summary>
public sealed record EndStateParam(Direction direction, EndType endType, int index);
