namespace Lumora.Client.Economy;

/// <summary>The player's membership: whether it is active, and until when. Whoever grants days loads the profile again.</summary>
public sealed class HyManager : Singleton<HyManager>
{
    public bool GetIsHy() => PlayerInfoMgr.ServerSeconds < PlayerInfoMgr.Instance.loginData?.hyInfo?.endTime;

    public string EndDate =>
        $"{GameUtils.ConvertTimestampToDate((PlayerInfoMgr.Instance.loginData?.hyInfo?.endTime ?? 0) * 1000):yyyy年M月d日}";
}
