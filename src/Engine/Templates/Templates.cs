namespace Lumora.Engine;

/// <summary>
/// Entry point to the UI templates in assets/ui; the README there describes the format.
/// </summary>
public static class Templates
{
    static TemplateLibrary Library => Stage.Current.Single<TemplateLibrary>();

    /// <summary>Builds a template below the parent. Creation hooks run when every field is filled.</summary>
    public static SceneObject Instantiate(string key, Transform? parent = null) => Library.Get(key).Instantiate(parent);

    /// <summary>Builds a template and returns the root's component of that class.</summary>
    public static T Instantiate<T>(string key, Transform? parent = null)
        where T : class => Library.Get(key).Instantiate<T>(parent);

    /// <summary>The template of that name ("SettingWindow", "parts/title-bar"). Throws with all its problems when it is invalid.</summary>
    public static Template Get(string key) => Library.Get(key);

    /// <summary>Compiles a template from XML text. On errors it logs them with the file's name and returns null.</summary>
    public static Template? FromText(string name, string xml, string file) => Library.FromText(name, xml, file);

    public static bool Has(string key) => Library.Has(key);

    /// <summary>Starts hot reload, for the game with --debug and for the gallery.</summary>
    public static TemplateReload Watch() => Library.Watch();
}
