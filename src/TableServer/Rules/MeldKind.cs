namespace Lumora.TableServer.Rules;

/// <summary>How a meld came about; the numbers are those of the protocol.</summary>
public enum MeldKind
{
    Chow = 1,
    Pong = 2,
    ExposedKong = 3,
    ConcealedKong = 4,
    AddedKong = 5,
}
