namespace Lumora.Client.Table;

/// <summary>How a round, or one player's part in it, ended.</summary>
public enum EndType
{
    Ron = 1,
    Tumo = 2,
    WallEmpty = 3,
    Broken = 4,
    Guohu = 5,
    MingPai = 6,
}
