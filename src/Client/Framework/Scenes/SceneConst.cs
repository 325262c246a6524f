namespace Lumora.Client.Framework;

/// <summary>The scenes by their role; <see cref="SceneController.GetSceneName"/> gives the template of each.</summary>
public enum SceneConst
{
    Default,
    Game,
    Hall,
    Loading,
}

/// <summary>The templates of the scenes. HallScene and GameScene are older ones, which never open.</summary>
public static class SceneName
{
    public const string LoadingScene = "LoadingScene",
        HallScene = "HallScene",
        NewHallScene = "NewHallScene",
        GameScene = "GameScene",
        GameScene3D = "GameScene3D";
}
