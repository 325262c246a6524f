namespace Lumora.Client.TableUi;

/// <summary>The coin pack that is offered after a lost round.</summary>
public sealed class NoLoseWindow : RoundPackWindow
{
    protected override int PackType => PayKind.NoLose;
    protected override int Origin => FirstBuyScene.NoLosePack;
}
