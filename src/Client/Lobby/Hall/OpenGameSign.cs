namespace Lumora.Client.Lobby;

/// <summary>The sign that friends can come into the player's own game; a press leads to closing it again.</summary>
public sealed class OpenGameSign : BaseBehaviour
{
    public SceneObject openGameBtn = null!;

    /// <summary>Shown only at a friend's table, where the player may have forgotten it.</summary>
    public bool forGuest;

    static OpenGame Game => Stage.Current.Single<OpenGame>();

    protected override void OnFrame() => openGameBtn.SetActive(Game.IsOpen && (!forGuest || Visits.Current.IsGuest));

    void OnOpenGame() => Game.Manage();
}
