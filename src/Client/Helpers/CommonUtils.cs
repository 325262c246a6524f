namespace Lumora.Client.Helpers;

/// <summary>Tile numbers, as replays need them.</summary>
public sealed class CommonUtils : Singleton<CommonUtils>
{
    /// <summary>The first flower: its number as a physical tile, and its kind.</summary>
    const int FirstFlower = 165,
        FirstFlowerKind = 41;

    /// <summary>From the physical tile to its kind. There are four tiles of each kind, but a single one of each flower.</summary>
    public int SidToCid(int sid) => sid < FirstFlower ? (int)Math.Floor((sid - 1) / 4.0) : sid - FirstFlower + FirstFlowerKind;

    /// <summary>0 characters, 1 dots, 2 bamboo, 3 honours, 4 flowers. This is not the suit number of the records.</summary>
    public int CidToType(int cid) => cid / 10;
}
