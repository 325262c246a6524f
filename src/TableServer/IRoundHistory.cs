namespace Lumora.TableServer;

/// <summary>Stores finished rounds, each in one transaction.</summary>
public interface IRoundHistory
{
    /// <summary>Allocates the id of a new match; ids are never reused.</summary>
    long NewBattle();

    void Write(PlayedRound round);
}
