namespace Lumora.Client.Login;

/// <summary>The scene shown at start-up and after sign-out.</summary>
public sealed class LoadingScene : BaseScene
{
    public override SceneConst GetSceneKey() => SceneConst.Loading;
}
