namespace Lumora.Client.Lobby;

/// <summary>The lobby's sign that friends can come in; a press leads to closing the game again.</summary>
public sealed class OpenGameSign : BaseBehaviour
{
    public SceneObject openGameBtn = null!;

    static OpenGame Game => Stage.Current.Single<OpenGame>();

    protected override void OnFrame() => openGameBtn.SetActive(Game.IsOpen);

    void OnOpenGame() => Game.Manage();
}
