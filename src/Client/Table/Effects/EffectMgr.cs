namespace Lumora.Client.Table;

/// <summary>Loads effect templates from the effect bundle.</summary>
public sealed class EffectMgr : MonoSingleton<EffectMgr>
{
    /// <summary>The template at a path such as "effect/name/name", or null.</summary>
    [CalledByPatches]
    public Template? GetEffectTemplate(string effectName) =>
        AssetBundleMgr.Instance.LoadAsset<Template>(AssetBundleName.Effect, effectName);
}
