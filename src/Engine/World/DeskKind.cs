namespace Lumora.Engine.World;

/// <summary>The table's style, which also selects the room around it.</summary>
public enum DeskKind
{
    /// <summary>The wooden table of the tea house.</summary>
    Rosewood,

    /// <summary>A glazed table on a terrace over a lotus pond at night.</summary>
    Lotus,
}
