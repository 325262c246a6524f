namespace Lumora.Client.Table;

/// <summary>Numbers of tile kinds, the Cid of the server's records.</summary>
static class TileKind
{
    public const int NineOfDots = 19,
        RedDragon = 35,
        FirstFlower = 41;
}
