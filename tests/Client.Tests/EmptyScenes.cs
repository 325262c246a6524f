namespace Lumora.Client.Tests;

/// <summary>Scenes with nothing in them but the canvas, for tests that only ask where the player is sent.</summary>
static class EmptyScenes
{
    public static void Register(Stage stage)
    {
        stage.Scenes.Register(SceneName.NewHallScene, Build<Hall>);
        stage.Scenes.Register(SceneName.LoadingScene, Build<Loading>);
        stage.Scenes.Register(SceneName.GameScene3D, Build<Table>);
    }

    static void Build<T>()
        where T : BaseScene, new()
    {
        Templates.Instantiate("parts/ui-canvas");
        new SceneObject("Scene").AddComponent<T>();
    }

    sealed class Hall : BaseScene
    {
        public override SceneConst GetSceneKey() => SceneConst.Hall;
    }

    sealed class Loading : BaseScene
    {
        public override SceneConst GetSceneKey() => SceneConst.Loading;
    }

    sealed class Table : BaseScene
    {
        public override SceneConst GetSceneKey() => SceneConst.Game;
    }
}
