namespace Lumora.Engine.World;

/// <summary>Which table it is, and so in which room it stands.</summary>
public enum DeskKind
{
    /// <summary>The wooden table of the tea house.</summary>
    Rosewood,

    /// <summary>A glazed table on a terrace over a lotus pond at night.</summary>
    Lotus,
}
