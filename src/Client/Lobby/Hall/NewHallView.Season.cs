/*
 * Dresses the lobby for the season: HandleSpine puts up the figure, and HandleNewYearSkin switches
 * the snow objects, the background and the effects under effNode. StartBgEff runs ShowBgEff as a
 * routine, which loads each effect on first use and keeps it in effSnow or effFireworks for the
 * next showing. HideBgEff stops that routine and hides the effects without destroying them, so
 * that StartBgEff can show them again. On weak devices the figure is a still picture and no
 * effects are loaded.
 */
using System.Collections;
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The lobby's decorative figure and the New Year skin with its snow and fireworks.</summary>
public sealed partial class NewHallView
{
    /// <summary>The height of the animated figure below <see cref="roleSpineNode"/>, before the New Year's correction.</summary>
    const float RoleSpineY = -300;

    public Transform Role = null!,
        roleSpineNode = null!,
        effNode = null!;
    public Image RoleImg = null!;
    public List<SceneObject> snowObject = [];

    static readonly Vector3 roleRest = new(-350, -120, 0);

    /// <summary>
    /// Slot i holds the effect named with i + 1, so slot 0 is Eff_fireworks_01. A slot stays null
    /// until its effect has loaded.
    /// </summary>
    readonly SceneObject?[] effFireworks = new SceneObject?[4];
    SceneObject? effSnow;
    Routine? showingEffects;

    /// <summary>Rest position of the figure, without tilt.</summary>
    public static Vector3 GetRolePos() => roleRest;

    /// <summary>Shows the figure: a still picture on weak devices, else the animated one once it has loaded.</summary>
    void HandleSpine()
    {
        var (still, newYear) = (DisplayManager.IsLowQuality(), SpecialConfigMgr.Instance.GetNewYearSkin());
        // The correction is added to either form of the figure. The animated one stands at -300
        // normally, at -280 with the New Year skin, and at -320 with that skin on a 1024 x 768
        // screen.
        float lift =
            !newYear ? 0
            : App.DeviceManager.GetScreenSize() == ScreenSize.SCREEN_1024_768 ? -20
            : 20;
        RoleImg.Object.SetActive(still);
        if (still)
        {
            RoleImg.Sprite = newYear ? "dt_icon_renwu_new" : "dt_icon_renwu";
            RoleImg.SetNativeSize();
            App.DisplayUtils.SetLocalPosY(RoleImg.Transform, lift);
            return;
        }
        AssetBundleMgr.Instance.LoadAssetAsyn<Template>(
            template =>
            {
                // The load may finish after the lobby is gone, or without a template; in both
                // cases nothing is placed.
                if (this.IsAlive() && template != null)
                    App.DisplayUtils.SetLocalPosY(template.Instantiate(roleSpineNode).Transform, RoleSpineY + lift);
            },
            AssetBundleName.HallSpine,
            newYear ? AssetBundlePath.NewRoleSpine : AssetBundlePath.RoleSpine
        );
    }

    void HandleNewYearSkin()
    {
        var newYear = SpecialConfigMgr.Instance.GetNewYearSkin();
        foreach (var thing in snowObject)
            thing.SetActive(newYear);
        Transform.Parent?.Find("NewHallBg")?.Object.GetComponent<NewHallBg>()?.SetSeason(newYear);
        if (newYear)
            StartBgEff();
        else
            App.DisplayUtils.RemoveAllChild(effNode);
    }

    void StartBgEff()
    {
        // Ends a showing that is still under way, so that two routines do not work on the same
        // effects.
        StopRoutine(showingEffects);
        showingEffects = StartRoutine(ShowBgEff());
    }

    /// <summary>Snow at once, then one firework a second.</summary>
    IEnumerator ShowBgEff()
    {
        if (DisplayManager.IsLowQuality())
            yield break;
        effSnow ??= LoadEffect(AssetBundleName.HallSnow, "Eff_snow");
        effSnow?.SetActive(true);
        for (var i = 0; i < effFireworks.Length; i++)
        {
            yield return GetWaitForSeconds(1);
            // An effect that cannot be loaded still costs its second, then the next one gets its
            // turn; its slot stays null, so a later showing tries again.
            if ((effFireworks[i] ??= LoadFirework($"Eff_fireworks_0{i + 1}")) is not { } firework)
                continue;
            firework.Transform.LocalPosition = GetFireworksPos(i);
            firework.Transform.LocalScale = new(1.2f);
            firework.GetComponent<Figure>()?.Speed = 0.8f;
            firework.SetActive(true);
        }
    }

    SceneObject? LoadFirework(string name)
    {
        Log.Debug($"烟花特效：abName={AssetBundleName.HallFireworks},path={name}");
        return LoadEffect(AssetBundleName.HallFireworks, name);
    }

    SceneObject? LoadEffect(string bundle, string name) => AssetBundleMgr.Instance.LoadAsset<Template>(bundle, name)?.Instantiate(effNode);

    void HideBgEff()
    {
        StopRoutine(showingEffects);
        for (var i = 0; i < effNode.ChildCount; i++)
            effNode.Child(i).Object.SetActive(false);
    }

    /// <summary>
    /// Both tables need an entry for each slot of effFireworks. On a screen size without its own
    /// row, index 1 gives (-100, 160).
    /// </summary>
    static Vector3 GetFireworksPos(int index)
    {
        int[] across = App.DeviceManager.GetScreenSize() switch
        {
            ScreenSize.SCREEN_1560_720 => [-500, -120, -420, -200],
            ScreenSize.SCREEN_1024_768 => [-320, -120, -300, -200],
            _ => [-340, -100, -400, -180],
        };
        int[] up = [200, 160, 120, 220];
        return new(across[index], up[index], 0);
    }

    /// <summary>The season is chosen when the lobby is built and does not change while it is open.</summary>
    void OnNewYearUpdate(object? payload) { }
}
