namespace Lumora.Client.Framework;

/// <summary>Creates windows from their templates, in the windows folder or in an asset bundle.</summary>
public sealed partial class WindowManager
{
    const string windowTemplatePath = "Prefabs/Window/";

    /// <summary>Timed questions to the player: their placeholder opens even at the table, to show that an answer is expected.</summary>
    static readonly string[] questions = [WindowConst.GameResurrectionWindow];

    void Create(string key, Transform root, object?[] data)
    {
        var name = WindowConst.ConvertPath(key);
        var bundle = AssetBundleMgr.Instance.GetABNameByWindowName(key);
        var path = WindowConst.GetPrePath(key) + name;
        if (bundle.Length == 0)
            Build(Templates.Has(name) ? Resources.Load<Template>(windowTemplatePath + name) : null, key, root, data);
        else if (!WindowConst.IsAsynLoad(key, bundle))
            Build(AssetBundleMgr.Instance.LoadAsset<Template>(bundle, path), key, root, data);
        else
            AssetBundleMgr.Instance.LoadAssetAsyn<Template>(template => Arrived(template, key, root, data), bundle, path);
    }

    /// <summary>The template took some frames; the scene may be another by now, or the window may have been opened again.</summary>
    void Arrived(Template? template, string key, Transform root, object?[] data)
    {
        if (!this.IsAlive() || GetRoot(key) != root || HandleExistWindow(key, data))
            return;
        Build(template, key, root, data);
        CheckMaskBg(key);
    }

    /// <summary>At the table a placeholder opens only on the player's own tap; otherwise it would cover the game unasked.</summary>
    bool CoversPlay =>
        App.SceneController.GetCurSceneKey() == SceneConst.Game
        && Stage.Host.Input.Touches.Count == 0
        && Stage.FindComponents<Lumora.Engine.World.Camera>().Count > 0;

    void Build(Template? template, string key, Transform root, object?[] data)
    {
        if (template == null)
        {
            NotThereYet.Tell($"the window \"{key}\"");
            if (CoversPlay && !questions.Contains(key))
            {
                // Whoever waits for its end goes on.
                App.MessageCenter.Dispatch(EventConst.CloseWindow);
                return;
            }
            template = Templates.Get(nameof(PlainWindow));
        }
        var window = template.Instantiate(root);
        if (window.GetComponent<BaseWindow>() == null)
        {
            // A sheet whose class is still to be built can be looked at, and closed.
            NotThereYet.Tell($"the class of the window \"{key}\"");
            window.AddComponent<BaseWindow>();
        }
        InitWindowObj(window, key, data);
    }
}
