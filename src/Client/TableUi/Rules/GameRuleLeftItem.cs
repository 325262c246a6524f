/*
 * Shows a game's name in the column, with img1 on the selected row, and no line on that row or the
 * one below it.
 */
namespace Lumora.Client.TableUi;

/// <summary>A play type in the rule window's list.</summary>
public sealed class GameRuleLeftItem : Component
{
    public SceneObject img1 = null!,
        line = null!;
    public Text Txt2 = null!;

    public void Show(GameType type, bool selected, bool belowSelected)
    {
        (Txt2.Value, Txt2.Colour) = (GameUtils.GetCategroyDes(type), OfTab(selected));
        img1.SetActive(selected);
        line.SetActive(!selected && !belowSelected);
    }
}
