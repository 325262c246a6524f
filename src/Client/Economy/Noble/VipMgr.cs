namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class VipMgr : Singleton<VipMgr>
{
    public bool GetIsVip() => false;

    public int GetOtherAvatarFrame(long uid) => 0;
}
