/*
 * Names the badges by dotted paths, which RedPointManager splits into the nodes of its tree.
 */
namespace Lumora.Client.Framework;

/// <summary>Paths of the notification badges.</summary>
public static class RedPointConst
{
    public const string NewHall = "NewHall",
        Noble = "NewHall.Noble",
        NobleEntrance = "NewHall.Noble.Entrance",
        NobleReward = "NewHall.Noble.NobleReward";
}
