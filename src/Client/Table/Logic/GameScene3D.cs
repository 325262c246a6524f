using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The 3D table scene; adds the developer panel in debug builds.</summary>
public sealed class GameScene3D : GameScene
{
    protected override void OnStart()
    {
        if (GlobalConst.IsDebug && View is { } table)
            table.gameDebugView = GameDebugView.Create();
        base.OnStart();
    }
}
