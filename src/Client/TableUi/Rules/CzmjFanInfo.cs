namespace Lumora.Client.TableUi;

/// <summary>One entry of a pattern list. <paramref name="cardInfo"/> is its example, if it has one.</summary>
public sealed record CzmjFanInfo(int multi, string title, string words, CzmjFanCardInfo? cardInfo);
