/*
 * Forwards to the FanDesMgr singleton, so callers reach it through App.
 */
namespace Lumora.Client.Framework;

public static partial class App
{
    public static FanDesMgr FanDesMgr => FanDesMgr.Instance;
}
