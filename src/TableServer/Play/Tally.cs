namespace Lumora.TableServer.Play;

/// <summary>What the summary of a friend match counts for each player.</summary>
sealed class Tally
{
    public int SelfDrawn,
        OnDiscard,
        RobbedKong,
        Fed,
        Horses;
}
