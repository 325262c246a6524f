using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The figure before the scenery, and what the New Year adds: another sky with snow and rockets, and a tree of kumquats.</summary>
public sealed partial class NewHallView
{
    public Transform Role = null!;
    public Image RoleImg = null!;
    public Figure RoleSpine = null!;
    public List<SceneObject> snowObject = [];

    static readonly Vector3 roleRest = new(-350, -120, 0);

    /// <summary>Where the figure stands when nothing leans.</summary>
    public static Vector3 GetRolePos() => roleRest;

    void HandleSpine()
    {
        var still = DisplayManager.IsLowQuality();
        RoleImg.Object.SetActive(still);
        RoleSpine.Object.SetActive(!still);
    }

    void HandleNewYearSkin()
    {
        var newYear = SpecialConfigMgr.Instance.GetNewYearSkin();
        foreach (var thing in snowObject)
            thing.SetActive(newYear);
        Transform.Parent?.Find("NewHallBg")?.Object.GetComponent<NewHallBg>()?.Dress(newYear);
    }

    /// <summary>The season is chosen when the lobby is built; it does not change under the player.</summary>
    void OnNewYearUpdate(object? payload) { }
}
