namespace Lumora.TableServer.Play;

/// <summary>Whether a player can still pay; the numbers are those of the protocol.</summary>
enum Credit
{
    Fine = 1,
    Recharging = 2,
    Out = 3,
}
