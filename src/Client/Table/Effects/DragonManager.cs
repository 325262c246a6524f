namespace Lumora.Client.Table;

/// <summary>Creates animated figures by data file path: "Spines/qipao/qipao1_ske.json" gives the figure "qipao1".</summary>
public sealed class DragonManager : MonoSingleton<DragonManager>
{
    /// <param name="skeJsonPath">The figure's data file.</param>
    /// <param name="texJsonPath">Its pictures, which the art library finds by itself.</param>
    /// <param name="gameObj">The object to use; a new one if null.</param>
    /// <param name="isUGUI">Changes nothing: every figure can lie on a canvas.</param>
    /// <param name="isByAb">Changes nothing: the art library also knows what a bundle has brought.</param>
    public ArmatureComponent? CreateAnimationObject(
        string skeJsonPath,
        string texJsonPath,
        SceneObject? gameObj = null,
        bool isUGUI = false,
        bool isByAb = true
    )
    {
        var name = skeJsonPath[(skeJsonPath.LastIndexOf('/') + 1)..];
        var end = name.LastIndexOf("_ske", StringComparison.Ordinal);
        if (end > 0)
            name = name[..end];
        var home = gameObj ?? new SceneObject(name);
        var figure = home.AddComponent<Figure>();
        figure.Source = name;
        if (figure.Clips.Count > 0)
        {
            var made = home.AddComponent<ArmatureComponent>();
            made.figure = figure;
            return made;
        }
        Log.Warn($"There is no figure \"{name}\".");
        if (gameObj == null)
            home.Destroy();
        return null;
    }
}
