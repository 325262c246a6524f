namespace Lumora.Client.Framework;

public enum SceneConst
{
    Default,
    Game,
    Hall,
    Loading,
}

public static class SceneName
{
    public const string LoadingScene = "LoadingScene",
        HallScene = "HallScene",
        NewHallScene = "NewHallScene",
        GameScene = "GameScene",
        GameScene3D = "GameScene3D";
}
