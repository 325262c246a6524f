namespace Lumora.Engine.Ui;

/// <summary>Children side by side.</summary>
public sealed class Row : Lane
{
    private protected override int Axis => 0;
}
