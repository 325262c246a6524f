namespace Lumora.Client.Lobby;

/// <summary>Tells that the open game is closed to the network that the computer has come to; a press opens it there, too.</summary>
public sealed class NewNetworkSign : BaseBehaviour
{
    public SceneObject newNetworkBtn = null!;

    static OpenGame Game => Stage.Current.Single<OpenGame>();

    protected override void OnFrame() => newNetworkBtn.SetActive(Game.IsInNewNetwork && !Visits.Current.IsGuest);

    void OnNewNetwork() => Game.OpenHere();
}
