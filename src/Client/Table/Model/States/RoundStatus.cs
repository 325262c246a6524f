namespace Lumora.Client.Table;

/// <summary>The phase of the match. What the local player may do is <see cref="ERoundStatus"/>.</summary>
public enum RoundStatus
{
    Init = 1,
    Playing = 2,
    Balance = 3,
    Final = 4,
}
