namespace Lumora.Client.Helpers;

/// <summary>A row of the multiplier list.</summary>
public sealed record BeanResultMap(string key, string value);
