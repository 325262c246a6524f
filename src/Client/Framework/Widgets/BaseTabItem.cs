namespace Lumora.Client.Framework;

/// <summary>A tab that the window's template has put there. Template: "parts/fixed-tab".</summary>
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
