namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class BroadCastController : BaseController
{
    public void Clear() { }

    public void DelayInitData(float delay) => NotThereYet.Tell("BroadCastController.DelayInitData");
}
