namespace Lumora.Client.Economy;

/// <summary>A flat preview for the wardrobe at the table. Only wardrobes that are downloaded later show it.</summary>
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
