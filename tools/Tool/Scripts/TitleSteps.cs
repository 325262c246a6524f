/*
 * A script step that collects the skins of the title animations now on the stage and fails unless
 * the wanted one is among them.
 */
using Lumora.Client.Table;
using Lumora.Engine.Ui;

namespace Lumora.Tool.Scripts;

/// <summary>Steps about the titles of winning patterns.</summary>
sealed class TitleSteps(ScriptClient client)
{
    [Step("title SKIN", "a winning pattern's title plays, with this skin: the column \"title\" of patterns.txt")]
    void Title(string skin)
    {
        // A title without a Figure gives null here, which matches no skin.
        var shown = client.Game.Stage.FindComponents<BaseSpine>().Select(title => title.Object.GetComponent<Figure>()?.Skin).ToList();
        if (!shown.Contains(skin))
            throw new ArgumentException($"shown are: {string.Join(", ", shown)}");
    }
}
