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
    }

    public void SelectItem(UserClothItemData item)
    {
        foreach (var row in Content.Object.GetComponentsInChildren<NewSkinSuitRender>())
            row.Select(item);
    }

    /// <summary>The middle of a row, from the top of the list. The last row also sizes the list.</summary>
    public Vector2 GetPositionByIndex(int index)
    {
        var (height, members) = (0f, 0);
        foreach (var item in items.Take(index + 1))
            if (item.type == ClothType.Suit)
                (height, members) = (height + HeaderStep, 0);
            else if (++members % 2 == 1)
                height += MemberStep;
        if (index == items.Count - 1)
            Content.Height = height - Gap;
        return members == 0
            ? new(0, (HeaderStep + Gap) / 2 - height)
            : new(members % 2 == 1 ? -ColumnX : ColumnX, (MemberStep + Gap) / 2 - height);
    }
}
