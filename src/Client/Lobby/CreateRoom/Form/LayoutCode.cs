namespace Lumora.Client.Lobby;

/// <summary>The negative entries of a form's layout: lines, gaps and steps.</summary>
enum LayoutCode
{
    Line = -1,
    LineBelowRow = -2,
    LineThenRowUp = -3,
    FirstTickColumn = -4,
    SkipFanCell = -5,
    SkipTickColumn = -6,
    SmallGap = -7,
    FanTitle = -8,
    NextRow = -9,
}
