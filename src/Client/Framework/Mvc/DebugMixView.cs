namespace Lumora.Client.Framework;

/// <summary>An empty view on which developers can try something.</summary>
[CalledByPatches]
public sealed class DebugMixView : BaseMixView
{
    public override ViewConst GetViewKey() => ViewConst.DebugMixView;

    public void Test() { }
}
