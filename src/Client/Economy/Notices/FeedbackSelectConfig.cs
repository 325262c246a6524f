namespace Lumora.Client.Economy;

/// <summary>A ready-made remark that the player can tick, and the number by which the server knows it.</summary>
public sealed record FeedbackSelectConfig(int key, string value);
