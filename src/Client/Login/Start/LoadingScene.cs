namespace Lumora.Client.Login;

/// <summary>Where the game begins, and where it returns to when the player signs out.</summary>
public sealed class LoadingScene : BaseScene
{
    public override SceneConst GetSceneKey() => SceneConst.Loading;
}
