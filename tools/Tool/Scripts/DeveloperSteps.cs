using Lumora.Client.Framework;
using Lumora.Client.Table;
using Lumora.Client.TableUi;
using Lumora.Engine;

namespace Lumora.Tool.Scripts;

/// <summary>Steps for what a player's run does not show.</summary>
sealed class DeveloperSteps(ScriptClient client)
{
    [Step("debug-run", "tables from here on have the developer's panel")]
    void DebugRun(string _) => GlobalConst.IsDebug = true;

    [Step("big-win TILES", "opens the big-win window, which is switched off, over the won round; it must show so many tiles")]
    void BigWin(string tiles)
    {
        var end = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!.roundEndInfo;
        App.WindowManager.Open(WindowConst.BigWinShareWindow, end, null);
        client.Do("wait BigWinShareWindow 5");
        client.Do("advance 1");
        var shown = App.WindowManager.GetWindow<BigWinShareWindow>(WindowConst.BigWinShareWindow)!.cardRoot.ChildCount;
        if (shown != int.Parse(tiles))
            throw new ArgumentException($"it shows {shown} tiles");
    }
}
