namespace Lumora.Client.TableUi;

/// <summary>A play type in the rule window's list.</summary>
public sealed class GameRuleLeftItem : Component
{
    public SceneObject img1 = null!,
        line = null!;
    public Text Txt2 = null!;

    public void Show(GameType type, bool selected, bool belowSelected)
    {
        Txt2.Value = $"<color={(selected ? "#b23c00" : "#395280")}>{GameUtils.GetCategroyDes(type)}</color>";
        img1.SetActive(selected);
        line.SetActive(!selected && !belowSelected);
    }
}
