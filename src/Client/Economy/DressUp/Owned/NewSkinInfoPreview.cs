namespace Lumora.Client.Economy;

/// <summary>A 2D preview for the in-game wardrobe. The wardrobe does not use it.</summary>
public sealed class NewSkinInfoPreview : ClothDetail
{
    public void SetData(UserClothItemData item) => Show(item);

    [CalledByPatches]
    public void OnSecond() => UpdateLeftTime();

    public void OnUse()
    {
        if (Shown != null)
            NewSkinMgr.Instance.Use(Shown, () => Object.GetComponentInParents<NewSkinInfoWindow>()?.RefreshView());
    }
}
