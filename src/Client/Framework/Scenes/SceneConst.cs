namespace Lumora.Client.Framework;

/// <summary>The scenes by their role; <see cref="SceneController.GetSceneName"/> gives the template of each.</summary>
public enum SceneConst
{
    Default,
    Game,
    Hall,
    Loading,
}
