namespace Lumora.TableServer.Play;

/// <summary>How a round ended; the values are the protocol's.</summary>
enum EndType
{
    OnDiscard = 1,
    SelfDrawn = 2,
    WallEmpty = 3,
}
