/*
 * Shows one sub tab as chosen or not; the chosen tab's button is disabled, so it cannot be pressed
 * again.
 */
namespace Lumora.Client.TableUi;

/// <summary>A sub tab of the rule window.</summary>
public sealed class BaseTabItem : Component
{
    public SceneObject selectNode = null!;
    public Text Txt = null!;

    public void UpdateContent(bool isSelect)
    {
        selectNode.SetActive(isSelect);
        Object.GetComponent<Button>()!.Interactable = !isSelect;
        Txt.Colour = OfTab(isSelect);
    }
}
