namespace Lumora.Engine.World;

/// <summary>The parts of desk and room that a seated player cannot see, so that a round need not draw them.</summary>
[Flags]
public enum Decorations
{
    None = 0,

    /// <summary>The desk's apron and legs, and the stools.</summary>
    Underframe = 1,
    Wall = 2,
    FloorBelowDesk = 4,
    All = Underframe | Wall | FloorBelowDesk,
}
