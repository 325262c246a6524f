namespace Lumora.Client.Lobby;

/// <summary>The negative entries of a form's layout: lines, gaps and steps.</summary>
enum LayoutCode
{
    Line = -1,

    /// <summary>A line behind the patterns, which leave the position on their last row.</summary>
    LineBelowRow = -2,

    /// <summary>A line between two options behind the patterns, each of which begins by a step to the next row.</summary>
    LineThenRowUp = -3,
    FirstTickColumn = -4,
    SkipFanCell = -5,
    SkipTickColumn = -6,
    SmallGap = -7,
    FanTitle = -8,
    NextRow = -9,
}
