using System.Numerics;

namespace Lumora.Client.Helpers;

/// <summary>What only code patches call or replace.</summary>
public static partial class GameUtils
{
    /// <summary>Does nothing by itself; a code patch may replace it.</summary>
    public static void ShowBoardCfgPop() { }

    /// <summary>Does nothing by itself; a code patch may replace it.</summary>
    [CalledByPatches]
    public static void ResetLiuShui() { }

    /// <summary>Another name of <see cref="ToastTips"/>. Its further parameters have no effect.</summary>
    [CalledByPatches]
    public static void ShowTipsTips(string txt, float stayTime = -1, bool isAutoClose = true, bool isShowDots = false) =>
        ToastTips(txt, stayTime);

    /// <summary>Another name of <see cref="HideTips"/>.</summary>
    [CalledByPatches]
    public static void HideTipsTips() => HideTips();

    [CalledByPatches]
    public static void HideHint()
    {
        using var sampler = PerformanceUtils.StartSampler(nameof(HideHint));
        App.ControllerManager.ApplyFunc(ControllerConst.PopUp, PopUpConst.HINT_HIDE);
    }

    /// <summary>Loads the app shop's configuration if needed, then calls back.</summary>
    [CalledByPatches]
    public static void GetConfig(Action callback)
    {
        if (ConfigCenter.Instance.HasConfig(ConfigConst.AppShopConfig))
        {
            callback();
            return;
        }
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppShopConfig,
            text =>
            {
                if (Json.Parse(text).Has("data"))
                    callback();
            }
        );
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

    /// <summary>A pattern of the unlimited-win family.</summary>
    [CalledByPatches]
    public static bool IsCrazyFan(YakuType type) => type is >= YakuType.CZ_queyimen and <= YakuType.CZ_sansesanbugao;

    [CalledByPatches]
    public static int GetDefaultPlayerCount(GameType category) =>
        category switch
        {
            GameType.TypeTwoDingGuai => 2,
            GameType.TypeThreeDingGuai => 3,
            _ => 0,
        };

    [CalledByPatches]
    public static bool GrayScaleTest(int gray) => gray >= GameContext.Uid % 10;

    [CalledByPatches]
    public static bool Is3DSceneOpen(bool onlyCheckSw = false)
    {
        var open = PlayerInfoMgr.Instance.loginData?.sw is not { } sw || GameContext.Uid % 10 < sw.newScene;
        return open && (onlyCheckSw || App.LocalStorage.GetBool(LocalStorageKey.NewScnene));
    }

    [CalledByPatches]
    public static List<T> ConcatList<T>(IEnumerable<T> a, IEnumerable<T> b) => [.. a, .. b];
}
