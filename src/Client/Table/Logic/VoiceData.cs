namespace Lumora.Client.Table;

/// <summary>A voice message and how many milliseconds it lasts.</summary>
public sealed record VoiceData(byte[] bytes, Direction dir, int duration);
