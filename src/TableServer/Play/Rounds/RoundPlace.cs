namespace Lumora.TableServer.Play;

/// <summary>A round's position in its match.</summary>
/// <param name="Number">From 1.</param>
/// <param name="KeptDeals">How often this dealer has kept the deal.</param>
sealed record RoundPlace(int Battle, int Number, int KeptDeals, long LastDealer);
