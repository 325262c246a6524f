namespace Lumora.Engine;

/// <summary>
/// Windows and their parts as data: assets/ui holds one file each, and its README says how they are written.
/// </summary>
public static class Templates
{
    static TemplateLibrary Library => Stage.Current.Single<TemplateLibrary>();

    /// <summary>Builds a template below the parent. Creation hooks run when every field is filled.</summary>
    public static SceneObject Instantiate(string key, Transform? parent = null) => Library.Get(key).Instantiate(parent);

    /// <summary>Builds a template and answers the component of that class on its root.</summary>
    public static T Instantiate<T>(string key, Transform? parent = null)
        where T : class => Library.Get(key).Instantiate<T>(parent);

    /// <summary>The template of that name ("SettingWindow", "parts/title-bar"). One with faults throws, and names them all.</summary>
    public static Template Get(string key) => Library.Get(key);

    /// <summary>A template from text that lies elsewhere. One with faults is logged, with the file's name, and gives none.</summary>
    public static Template? FromText(string name, string xml, string file) => Library.FromText(name, xml, file);

    public static bool Has(string key) => Library.Has(key);

    /// <summary>Applies files as they are saved, for the running game with --debug and for the gallery.</summary>
    public static TemplateReload Watch() => Library.Watch();
}
