using System.Numerics;

namespace Lumora.Client.Economy;

/// <summary>The skin shop's suits: each as a wide header, followed by its members in two columns.</summary>
public sealed class NewSkinSuitList : Component
{
    const float HeaderStep = 334,
        MemberStep = 188,
        ColumnX = 118,
        Gap = 12;

    public Transform Content = null!;
    public Template suitTemplate = null!,
        memberTemplate = null!;

    List<UserClothItemData> items = [];

    public void SetData(List<UserClothItemData> shown, NewSkinWindow window)
    {
        items = shown;
        App.DisplayUtils.RemoveAllChild(Content);
        for (var i = 0; i < items.Count; i++)
        {
            var row = (items[i].type == ClothType.Suit ? suitTemplate : memberTemplate).Instantiate(Content);
            row.GetComponent<NewSkinBgRender>()?.SetData(items[i], window);
            row.GetComponent<NewSkinSuitRender>()?.SetData(items[i], window);
            row.Transform.AnchoredPosition = GetPositionByIndex(i);
        }
        if (items.Count > 0)
            Content.Height = MeasureRows(items.Count).Height - Gap;
    }

    public void SelectItem(UserClothItemData item)
    {
        foreach (var row in Content.Object.GetComponentsInChildren<NewSkinSuitRender>())
            row.Select(item);
    }

    /// <summary>The middle of an item, from the top of the list.</summary>
    public Vector2 GetPositionByIndex(int index)
    {
        var (height, members) = MeasureRows(index + 1);
        return members == 0
            ? new(0, (HeaderStep + Gap) / 2 - height)
            : new(members % 2 == 1 ? -ColumnX : ColumnX, (MemberStep + Gap) / 2 - height);
    }

    /// <summary>The height of the first items' rows, and how many members follow the last suit's header.</summary>
    (float Height, int Members) MeasureRows(int count)
    {
        var height = 0f;
        var members = 0;
        foreach (var item in items.Take(count))
            if (item.type == ClothType.Suit)
            {
                height += HeaderStep;
                members = 0;
            }
            else if (++members % 2 == 1)
                height += MemberStep;
        return (height, members);
    }
}
