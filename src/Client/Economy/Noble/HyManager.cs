namespace Lumora.Client.Economy;

/// <summary>Tells whether the player's membership is active.</summary>
public sealed class HyManager : Singleton<HyManager>
{
    public bool GetIsHy() => PlayerInfoMgr.ServerSeconds < PlayerInfoMgr.Instance.loginData?.hyInfo?.endTime;
}
