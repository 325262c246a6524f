namespace Lumora.Engine.Ui;

/// <summary>Children one below the other.</summary>
public sealed class Column : Lane
{
    private protected override int Axis => 1;
}
