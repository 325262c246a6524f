namespace Lumora.Client.Framework;

/// <summary>Creates windows from their templates, in the windows folder or in an asset bundle.</summary>
public sealed partial class WindowManager
{
    const string windowTemplatePath = "Prefabs/Window/";

    void Create(string key, Transform root, object?[] data)
    {
        var name = WindowConst.ConvertPath(key);
        var bundle = AssetBundleMgr.Instance.GetABNameByWindowName(key);
        var path = WindowConst.GetPrePath(key) + name;
        if (bundle.Length == 0)
            Build(Resources.Load<Template>(windowTemplatePath + name), key, root, data);
        else if (!WindowConst.IsAsynLoad(key, bundle))
            Build(AssetBundleMgr.Instance.LoadAsset<Template>(bundle, path), key, root, data);
        else
            AssetBundleMgr.Instance.LoadAssetAsyn<Template>(template => Arrived(template, key, root, data), bundle, path);
    }

    /// <summary>
    /// Called when the template has loaded. The scene may have changed meanwhile, or the window may have been opened again.
    /// </summary>
    void Arrived(Template? template, string key, Transform root, object?[] data)
    {
        if (!this.IsAlive() || GetRoot(key) != root || HandleExistWindow(key, data))
            return;
        Build(template, key, root, data);
        CheckMaskBg(key);
    }

    /// <summary>A key without a template opens nothing: callers may pass any key, also one that came from the server.</summary>
    void Build(Template? template, string key, Transform root, object?[] data)
    {
        if (template != null)
            InitWindowObj(template.Instantiate(root), key, data);
    }
}
