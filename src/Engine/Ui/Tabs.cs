/*
 * Assigning Items destroys every child of this object and builds one Toggle per name, arranged by
 * the LayoutGroup already present or a new Row.
 */
namespace Lumora.Engine.Ui;

/// <summary>A strip of tabs, written as their names with "|" between them.</summary>
public sealed class Tabs : ToggleGroup
{
    string items = "";

    public string Items
    {
        get => items;
        set
        {
            items = value;
            // Ends only because each DestroyNow lowers ChildCount immediately; a delayed removal
            // would loop forever.
            while (Transform.ChildCount > 0)
                Transform.Child(0).Object.DestroyNow();
            var strip = Object.GetComponent<Image>() ?? Object.AddComponent<Image>();
            if (strip.Sprite == "")
                strip.Sprite = "tab-strip";
            var row = Object.GetComponent<LayoutGroup>() ?? Object.AddComponent<Row>();
            row.Gap = 4;
            row.Padding = new(4, 4, 4, 4);
            if (row is Lane lane)
                lane.Stretch = true;
            // Empty names are dropped, so "A||B" makes two tabs.
            foreach (var name in items.Split('|', StringSplitOptions.RemoveEmptyEntries))
            {
                var tab = new SceneObject(name, Transform).AddComponent<Toggle>();
                tab.Style = "tab";
                tab.Caption = name;
                tab.Object.AddComponent<LayoutItem>().Grow = 1;
            }
            // Comes last, when the new tabs exist.
            Selected = 0;
        }
    }
}
