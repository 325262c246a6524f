using System.Collections;
using Lumora.Engine.Art;

namespace Lumora.Client.Framework;

/// <summary>Hands out what lies in bundles.</summary>
public sealed partial class AssetBundleMgr : MonoSingleton<AssetBundleMgr>
{
    SoundFiles? sounds;

    public bool IsABWindow(string windowName) => BundleLists.OfWindow.ContainsKey(windowName);
    public string GetABNameByWindowName(string windowName) => BundleLists.OfWindow.GetValueOrDefault(windowName, "");
    public bool IsABContainTemplate(string abName) => BundleLists.OfWindow.Values.Contains(abName);

    public string GetTemplatePrePathByABName(string windowName) => GetABNameByWindowName(windowName) switch
    {
        AssetBundleName.NobleTemplate => "Prefabs/Noble/",
        AssetBundleName.CarnivalTemplate => "Prefabs/Carnival/",
        AssetBundleName.OptionalPopupWindow => "Prefabs/Optional/",
        _ => "Prefabs/",
    };

    // Until bundles are files of their own, everything counts as loaded and sounds come from their folder.
    public bool HasLoadAb(string abName) => true;
    public IEnumerator PreloadAssetBundle(string abName) { yield break; }
    public void BundleGC(bool isChangeScene) { }
    public void ClearState() { }

    /// <summary>True while newer bundles are fetched; the call comes back when they are there.</summary>
    public bool CheckNeedUpdate(Action again)
    {
        App.LoginManager.UpdateLoginProgress(LoginProgressType.AssetBundle, 100);
        return false;
    }

    /// <summary>False when there is nothing to load; then nobody calls back.</summary>
    public bool CheckPreloadAssetBundle(Action loaded) => false;

    public bool UseStreamingAsset() => true;
    public string GetConfigPath() => Path.Combine(Stage.Host.DataFolder, "bundles.json");
    public void PreloadWithEvent(AbPreloadEvent abEvent) { }

    public string? FindSound(string path) => (sounds ??= new(Stage.Host.AssetsFolder)).Find(path);
}

public enum AbPreloadEvent { Default, EnterScene }
