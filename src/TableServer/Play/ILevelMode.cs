using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>What a level table needs from the level mode: the player's progress and the cost of an attempt.</summary>
public interface ILevelMode
{
    /// <summary>Charges for an attempt; false when the player has no stamina left or the level is still locked.</summary>
    bool Enter(long uid, int level);

    /// <summary>The attempt is over, or the player has given it up.</summary>
    void Ended(long uid);

    LevelPlan Plan(int level);
    Bean_Desk_LevelInfo Progress(long uid);
    void Won(long uid, int level, int score);
}
