namespace Lumora.Client.Framework;

/// <summary>Tabs made from a list of names, of which one is chosen by name.</summary>
public sealed class TabComponent : BaseBehaviour
{
    /// <summary>A tab; it carries a <see cref="TabRender"/>.</summary>
    public Template itemTemplate = null!;
    public Transform root = null!;

    Action<string>? selectAction;

    public void SetData(List<string> tabs)
    {
        App.DisplayUtils.RemoveAllChild(root);
        foreach (var tab in tabs)
        {
            var made = itemTemplate.Instantiate<TabRender>(root);
            made.Object.SetActive(true);
            made.SetData(tab, this);
        }
    }

    public void SetSelectListener(Action<string> listener) => selectAction = listener;

    public void SelectTab(string tabName)
    {
        for (var i = 0; i < root.ChildCount; i++)
            root.Child(i).Object.GetComponent<TabRender>()?.Select(tabName);
        selectAction?.Invoke(tabName);
    }

    public void OnClickTab(TabRender render) => SelectTab(render.tabName);
}
