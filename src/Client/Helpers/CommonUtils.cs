namespace Lumora.Client.Helpers;

/// <summary>Tile numbers, as replays need them.</summary>
public sealed class CommonUtils : Singleton<CommonUtils>
{
    /// <summary>From the physical tile to its kind; flowers begin at 165.</summary>
    public int SidToCid(int sid) => sid < 165 ? (int)Math.Floor((sid - 1) / 4.0) : sid - 124;

    /// <summary>0 characters, 1 dots, 2 bamboo, 3 honours, 4 flowers. This is not the suit number of the records.</summary>
    public int CidToType(int cid) => cid / 10;
}
