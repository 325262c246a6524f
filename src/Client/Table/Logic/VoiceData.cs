namespace Lumora.Client.Table;

/// <summary>A voice message, its sender's seat and speech bubble, and how many milliseconds it lasts.</summary>
public sealed record VoiceData(byte[] bytes, Direction dir, int duration, int bubbleId);
