namespace Lumora.Client.Platform;

/// <summary>Listens for the start of the iPhone's ad SDK, then lets it load videos.</summary>
public sealed class InitListener
{
    public static RewardVideoListener callbackListener => Stage.Current.Single<RewardVideoListener>();

    [CalledByPatches]
    public void initSuccess()
    {
        Log.Debug("ad SDK started");
        var ads = App.AdManager;
        ads.Sdk?.SetListener(callbackListener);
        ads.Sdk?.AddPlacements(ads.placementDList);
    }

    [CalledByPatches]
    public void initFail(string msg) => Log.Debug($"ad SDK failed to start: {msg}");
}
