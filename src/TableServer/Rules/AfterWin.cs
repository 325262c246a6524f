namespace Lumora.TableServer.Rules;

/// <summary>What happens to a player who has won.</summary>
public enum AfterWin
{
    RoundEnds,
    Leaves,
    Stays,
}
