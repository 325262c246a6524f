namespace Lumora.TableServer.Rules;

/// <summary>What one loser owes the winner, and who pays it: the loser, or a player who is liable for all losers.</summary>
public readonly record struct Share(int Winner, int Loser, int Payer, int Points);
