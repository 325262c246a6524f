namespace Lumora.Client.Economy;

/// <summary>The phone top-up claim in progress.</summary>
public sealed record ReceiveTelephoneBillData(int fid, CarnivalRewardConfig cfg)
{
    public string mobile = "";
}
