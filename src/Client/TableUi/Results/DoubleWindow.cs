namespace Lumora.Client.TableUi;

/// <summary>The coin pack that is offered after a won round.</summary>
public sealed class DoubleWindow : RoundPackWindow
{
    protected override int PackType => PayKind.Double;
    protected override int Origin => FirstBuyScene.DoublePack;
}
