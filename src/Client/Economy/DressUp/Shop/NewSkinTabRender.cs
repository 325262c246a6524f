/*
 * Labels a tab with its enum name, in both the selected and the unselected text, and passes clicks
 * to the window. SetInfo must come before Select, which compares the window's choice with the tab
 * stored there.
 */
namespace Lumora.Client.Economy;

/// <summary>One tab of the skin shop.</summary>
public sealed class NewSkinTabRender : Component
{
    public SceneObject select = null!;
    public Text selectTxt = null!,
        unselectTxt = null!;

    NewSkinWindow attachment = null!;
    NewSkinWindow.NewSkinTab curTab;

    public void SetInfo(NewSkinWindow window, NewSkinWindow.NewSkinTab tab)
    {
        attachment = window;
        curTab = tab;
        Object.Name = $"tab{(int)tab}";
        selectTxt.Value = unselectTxt.Value = tab.ToString();
    }

    public void Select(NewSkinWindow.NewSkinTab tab)
    {
        select.SetActive(tab == curTab);
        unselectTxt.Object.SetActive(tab != curTab);
    }

    public void OnClick() => attachment.OnClickTab(curTab);
}
