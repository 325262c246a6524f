/*
 * Sets the client's debug flag, and opens the big-win window to compare its tile pictures with a
 * list of tile ids. Neither step keeps state of its own: the flag is global, and the window is
 * looked up again through the window manager once it has opened.
 */
using Lumora.Client.Framework;
using Lumora.Client.Table;
using Lumora.Client.TableUi;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Protocol;

namespace Lumora.Tool.Scripts;

/// <summary>Steps for developer-only and switched-off features.</summary>
sealed class DeveloperSteps(ScriptClient client)
{
    [Step("debug-run", "shows the developer panel at tables opened from here on")]
    void DebugRun(string _) => GlobalConst.IsDebug = true;

    [Step("big-win TILES", "opens the switched-off big-win window over a won round; it must show these tile kinds, in order")]
    void BigWin(string tiles)
    {
        App.WindowManager.Open(WindowConst.BigWinShareWindow, new Push_Desk_RoundEndInfo(), null);
        client.Do("wait BigWinShareWindow 5");
        client.Do("advance 1");
        var row = App.WindowManager.GetWindow<BigWinShareWindow>(WindowConst.BigWinShareWindow)!.cardRoot;
        string?[] shown = [.. Enumerable.Range(0, row.ChildCount).Select(i => row.Child(i).Object.GetComponent<Image>()!.Sprite)];
        // The comparison covers length and order, so a missing, extra or swapped tile fails just
        // as a wrong picture does.
        if (!shown.SequenceEqual(tiles.Split(' ').Select(cid => ShowCardItem.FaceOf(int.Parse(cid)))))
            throw new ArgumentException($"it shows {string.Join(' ', shown)}");
    }
}
