namespace Lumora.Client.Lobby;

/// <summary>Tells that the open game is closed to the network that the computer has come to; a press opens it there, too.</summary>
public sealed class NewNetworkSign : BaseBehaviour
{
    public SceneObject newNetworkBtn = null!;

    static OpenGame Game => Stage.Current.Single<OpenGame>();

    protected override void OnFrame() => newNetworkBtn.SetActive(Game.IsInNewNetwork && !Visits.Current.IsGuest && !WaitingRoomTells);

    /// <summary>As long as nobody at all can come in, the waiting room says so below its number.</summary>
    static bool WaitingRoomTells => !Game.IsOpen && TableNow.IsWaitingRoom;

    void OnNewNetwork() => Game.OpenHere();
}
