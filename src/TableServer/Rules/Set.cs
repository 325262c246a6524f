namespace Lumora.TableServer.Rules;

/// <summary>A set of tiles as one number: a pong is its kind, a chow its lowest kind plus 64.</summary>
static class Set
{
    public const int Chow = 64;

    public static bool IsChow(int set) => set >= Chow;

    public static int Low(int set) => set & 63;

    public static ulong Kinds(int set) => set >= Chow ? Tile.Chow(Low(set)) : Tile.Bit(set);

    public static int Of(Meld meld) => meld.Kind == MeldKind.Chow ? Chow | meld.Cid : meld.Cid;
}
