namespace Lumora.Client.Economy;

/// <summary>A period's winners as a compact list. Its argument is the period; without one it shows the current.</summary>
public sealed class CarnivalRecordWindow : BaseWindow
{
    public CarnivalRewardListCompt rewardListCompt = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        rewardListCompt.SetFid(Args(data).Optional(0, CarnivalMgr.Instance.carnivalInfo?.fid ?? 0));
    }
}
