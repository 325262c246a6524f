namespace Lumora.TableServer.Robots;

/// <summary>What a planned hand is made of.</summary>
enum PlanKind
{
    Sets,
    Pongs,
    Chows,
    Pairs,
}
