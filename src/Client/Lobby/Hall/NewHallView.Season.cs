using System.Collections;
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The figure before the scenery, and what the New Year adds: another sky, snow, fireworks, a tree of kumquats.</summary>
public sealed partial class NewHallView
{
    public Transform Role = null!, effNode = null!;
    public Image RoleImg = null!;
    public Figure RoleSpine = null!;
    public List<SceneObject> snowObject = [];

    static readonly Vector3 roleRest = new(-350, -120, 0);

    /// <summary>Where the figure stands when nobody tilts anything.</summary>
    public static Vector3 GetRolePos() => roleRest;

    void HandleSpine()
    {
        var still = DisplayManager.IsLowQuality();
        RoleImg.Object.SetActive(still);
        RoleSpine.Object.SetActive(!still);
    }

    IEnumerator HandleNewYearSkin()
    {
        var newYear = SpecialConfigMgr.Instance.GetNewYearSkin();
        foreach (var thing in snowObject) thing.SetActive(newYear);
        if (!newYear) App.DisplayUtils.RemoveAllChild(effNode);
        else yield return ShowBgEff();
    }

    /// <summary>Snow falls and rockets rise in the New Year's scenery, which stands still on weak machines.</summary>
    IEnumerator ShowBgEff()
    {
        if (DisplayManager.IsLowQuality() || !this.IsAlive()) yield break;
        if (effNode.ChildCount == 0) Templates.Instantiate("HallNewYear", effNode);
        for (var i = 0; i < effNode.ChildCount; i++) effNode.Child(i).Object.SetActive(true);
    }

    void HideBgEff()
    {
        for (var i = 0; i < effNode.ChildCount; i++) effNode.Child(i).Object.SetActive(false);
    }

    /// <summary>The season is chosen when the lobby is built; it does not change under the player.</summary>
    void OnNewYearUpdate(object? payload) { }
}
