namespace Lumora.Client.Economy;

/// <summary>The winners of the current and of the previous period, under two tabs.</summary>
public sealed class CarnivalRewardListWindow : BaseWindow
{
    public CarnivalRewardListCompt rewardListCompt = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        ClickTab(0);
    }

    void ClickTab(int tab) => rewardListCompt.SetFid(Math.Max(0, (CarnivalMgr.Instance.carnivalInfo?.fid ?? 0) - tab));
}
