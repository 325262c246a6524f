namespace Lumora.Client.Economy;

/// <summary>A flat preview for the wardrobe at the table.</summary>
[CalledByPatches]
public sealed class NewSkinInfoPreview : ClothDetail
{
    public void SetData(UserClothItemData item) => Show(item);

    public void OnSecond() => UpdateLeftTime();

    public void OnUse()
    {
        if (Shown != null)
            NewSkinMgr.Instance.Use(Shown, () => Object.GetComponentInParents<NewSkinInfoWindow>()?.RefreshView());
    }
}
