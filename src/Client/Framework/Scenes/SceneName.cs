namespace Lumora.Client.Framework;

/// <summary>The templates of the scenes. HallScene and GameScene are older ones, which never open.</summary>
public static class SceneName
{
    public const string LoadingScene = "LoadingScene",
        HallScene = "HallScene",
        NewHallScene = "NewHallScene",
        GameScene = "GameScene",
        GameScene3D = "GameScene3D";
}
