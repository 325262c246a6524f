using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The level mode outside its table: how far a player has come, and what an attempt costs.</summary>
public interface ILevelMode
{
    /// <summary>Takes the price of an attempt; false when the player has nothing left to play with, or may not play this level yet.</summary>
    bool Enter(long uid, int level);

    Bean_Desk_LevelCondition Goals(int level);
    Bean_Desk_LevelInfo Progress(long uid);
    void Won(long uid, int level, int score);
}
