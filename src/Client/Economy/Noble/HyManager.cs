namespace Lumora.Client.Economy;

/// <summary>The player's membership: whether it is active, and until when. Whoever grants days loads the profile again.</summary>
public sealed class HyManager : Singleton<HyManager>
{
    /// <summary>In Unix seconds; 0 for a player who has never been a member.</summary>
    static long End => PlayerInfoMgr.Instance.loginData.hyInfo.endTime;

    public bool GetIsHy() => PlayerInfoMgr.ServerSeconds < End;

    public string EndDate => $"{GameUtils.InChina(End):yyyy年M月d日}{GameUtils.ChinaMark(End)}";
}
