namespace Lumora.Client.Table;

/// <summary>Which way the three exchanged tiles go: counter-clockwise, clockwise or across the table.</summary>
public enum ChangeCardType
{
    Unknown,
    NiShizhen,
    ShunShizhen,
    DuiJia,
}
