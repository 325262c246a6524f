namespace Lumora.Client.TableUi;

/// <summary>One payment of a result: what it was for, its multiple as text, and the patterns and limits behind it.</summary>
public sealed record ResultLine(string Words, string Multiple, IReadOnlyList<string> Notes);
