namespace Lumora.Client.Table;

/// <summary>A seat's horse tiles, on either table.</summary>
public interface IHorseGroup
{
    void Sit(Direction seat);

    /// <summary>Lays two tiles face down, as in a round that is still played.</summary>
    void Lay();

    /// <summary>Turns the horses up.</summary>
    void SetData(IReadOnlyList<KaimaCardInfo> horses);

    /// <summary>Lays the horses open, since the player has seen them turn.</summary>
    void LayOpen(IReadOnlyList<KaimaCardInfo> horses) => SetData(horses);
}
