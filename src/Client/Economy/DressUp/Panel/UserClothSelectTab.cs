/*
 * Passes a click up to the UserClothContent above it, which then calls CheckSelect on its tabs, so
 * a tab lights up when its clothType is the kind shown.
 */
namespace Lumora.Client.Economy;

/// <summary>One tab of the dress-up panel.</summary>
public sealed class UserClothSelectTab : Component
{
    public ClothType clothType;
    public Text txt = null!;
    public SceneObject topBg = null!;

    public void OnClickTab() => Object.GetComponentInParents<UserClothContent>()!.UpdateType(clothType, false);

    public void CheckSelect(ClothType type)
    {
        txt.Colour = OfTab(type == clothType);
        topBg.SetActive(type == clothType);
    }
}
