/*
 * Shows one tab's caption in its selected or unselected look; a click goes to the TabComponent,
 * which calls Select on its tabs.
 */
namespace Lumora.Client.Framework;

/// <summary>A tab of a <see cref="TabComponent"/>.</summary>
public class TabRender : BaseBehaviour
{
    public SceneObject? select,
        unselect;
    public Text? nameTxt,
        nameTxt0;

    TabComponent? attachment;

    public string tabName { get; private set; } = "";

    public void SetData(string name, TabComponent attach)
    {
        (tabName, attachment) = (name, attach);
        if (nameTxt != null)
            nameTxt.Value = name;
        if (nameTxt0 != null)
            nameTxt0.Value = name;
    }

    public void Select(string tab)
    {
        // Compares by name, so tabs that share a name are shown selected together.
        select?.SetActive(tab == tabName);
        unselect?.SetActive(tab != tabName);
    }

    public void OnClick() => attachment?.OnClickTab(this);
}
