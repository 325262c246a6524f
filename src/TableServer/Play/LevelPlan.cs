using System.Text.Json.Nodes;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>What a level asks for, and how much it helps the player, from 0 to 1. See <see cref="LevelTable"/> for what the help does.</summary>
public sealed record LevelPlan(Bean_Desk_LevelCondition Goals, double Help)
{
    /// <summary>The levels of levels.json in order. "help" is a percentage; all else is a goal.</summary>
    public static LevelPlan[] ReadAll(Configurations configurations)
    {
        const string name = "levels";
        configurations.Load(name);
        return [.. configurations[name].Select(row => Read((JsonObject)row!))];
    }

    static LevelPlan Read(JsonObject row)
    {
        var goals = new Bean_Desk_LevelCondition
        {
            Level = row.Int("level"),
            Chi = row.Int("chi"),
            Peng = row.Int("peng"),
            Gang = row.Int("gang"),
            Que = row.Int("que"),
            Wuzi = row.Int("wuzi"),
            Fan = row.Int("fan"),
            HuPoint = row.Int("huPoint"),
            Hu = row.Int("hu"),
        };
        return new(goals, row.Int("help") / 100.0);
    }
}
