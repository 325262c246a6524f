using System.Numerics;
using Lumora.Engine.Ui;

namespace Lumora.Client.Helpers;

/// <summary>Frame effects, render layers, vibration and the battery level.</summary>
public static partial class GameUtils
{
    static readonly (string Name, int Pictures, int Rate)[] frameEffects =
    [
        ("ScmjCardHuEff", 12, 12),
        ("effect_peng", 14, 14),
        ("effect_BtnCircle", 11, 12),
        ("effect_hu_3", 16, 16),
        ("effect_hu_1", 10, 10),
        ("effect_tip_peng", 8, 10),
        ("effect_tip_hu", 10, 8),
        ("effect_fx_gj", 14, 12),
        ("effect_fx_pt", 15, 12),
        ("effect_gj_circle", 14, 12),
        ("effect_pt_circle", 8, 12),
        ("hulizi", 8, 24),
        ("coin_flip", 8, 10),
        ("resultEff_effect_3", 8, 10),
        ("jiesuanbaodian", 8, 12),
        ("phoenixLizi", 16, 12),
        ("wuyun", 12, 12),
        ("emoji_3", 10, 13),
        ("emoji_4", 10, 21),
        ("kaimalizi", 10, 11),
        ("haoyoufangzhongma2", 10, 11),
        ("cardEff", 11, 12),
        ("HuPaiEffect", 16, 16),
    ];

    /// <summary>Builds a new frame animation object for the named effect.</summary>
    public static SceneObject GetEffect(string name)
    {
        var made = new SceneObject(name);
        var animation = made.AddComponent<FrameAnimation>();
        animation.showImage = made.AddComponent<Image>();
        made.AddComponent<CanvasGroup>().BlocksPresses = false;
        var (_, pictures, rate) = frameEffects.FirstOrDefault(effect => effect.Name == name, (Name: name, Pictures: 0, Rate: 20));
        animation.spriteList = [.. Enumerable.Range(0, pictures).Select(i => $"effect/{name}/{name}_{i}")];
        animation.rateTime = 1f / rate;
        return made;
    }

    public static void RecycleEffect(SceneObject? eff)
    {
        if (eff.IsAlive())
            eff!.Destroy();
    }

    [CalledByPatches]
    public static ArmatureComponent? CreateDragonbone(string name, Transform parent, Vector3 pos)
    {
        var made = new SceneObject(name, parent);
        made.Transform.LocalPosition = pos;
        return App.DragonManager.CreateAnimationObject(name + "_ske.dbbin", name + "_tex.json", made, true, true);
    }

    [CalledByPatches]
    public static void ChangeObjLayer(SceneObject obj, int layerValue)
    {
        obj.Layer = layerValue;
        foreach (var below in ActiveBelow(obj))
            below.Layer = layerValue;
    }

    /// <summary>The shadows of tiles stay on the ground's layer.</summary>
    [CalledByPatches]
    public static void ChangeObjLayerExceptShadow(SceneObject obj, int layerValue)
    {
        obj.Layer = layerValue;
        foreach (var below in ActiveBelow(obj))
            below.Layer = below.Name is "mah_shadow01" or "mah_shadow02" ? 0 : layerValue;
    }

    static IEnumerable<SceneObject> ActiveBelow(SceneObject obj) => Descendants(obj.Transform).Select(t => t.Object).Where(o => o.Active);

    public static void Vibrate(bool vLong)
    {
        Log.Debug("  Vibrate   1 ");
        var platform = App.DeviceManager.GetRunningPlatform();
        if (platform == RunningPlatform.Ios)
        {
            Log.Debug("    Vibrate   10 ");
            return;
        }
        if (!App.LocalStorage.GetBool(LocalStorageKey.Vibrate))
            return;
        Log.Debug("    Vibrate   2 ");
        if (platform != RunningPlatform.Android)
            return;
        Log.Debug("    Vibrate   3  PhoneVibrate - OK");
        WeChatController.Instance.PhoneVibrate(vLong ? 2 : 0);
    }

    public static void Vibrator(string pattern) => Log.Debug($"震动：{pattern}");

    /// <summary>Vibrates for the local player's win.</summary>
    public static void VibrateOnWin()
    {
        if (App.LocalStorage.GetBool(LocalStorageKey.HuVibrator))
            Vibrator("150");
    }

    public static float GetBatteryLevel()
    {
        var system = Stage.Current.Host.System;
        Log.Debug($"手机电量：{system.Battery}");
        Log.Debug($"手机电池状态：{(system.Charging ? "Charging" : "Discharging")}");
        return system.Battery;
    }
}
