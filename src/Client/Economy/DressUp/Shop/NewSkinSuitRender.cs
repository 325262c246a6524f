namespace Lumora.Client.Economy;

/// <summary>A selectable cell of the skin shop. By default it shows a suit's member, labelled with its kind.</summary>
public class NewSkinSuitRender : Component
{
    public ClothIcon icon = null!;
    public Text nameTxt = null!;
    public SceneObject select = null!;

    NewSkinWindow attachment = null!;
    UserClothItemData innerData = null!;

    public virtual void SetData(UserClothItemData item, NewSkinWindow window)
    {
        innerData = item;
        attachment = window;
        Object.Name = $"item{item.id}";
        nameTxt.Value = NewSkinMgr.Instance.GetNameByClothType(item.type);
        icon.Show(item);
        Select(window.curItem);
    }

    public void Select(UserClothItemData? selected) => select.SetActive(selected?.id == innerData.id);

    public void OnClick()
    {
        if (!select.ActiveSelf)
            attachment.OnSelectItem(innerData);
    }
}
