namespace Lumora.Client.Economy;

/// <summary>One attempt to bless <paramref name="num"/> times over.</summary>
/// <param name="play">Presents it at once; else it plays when the next round starts.</param>
/// <param name="prepare">Runs just before it is sent.</param>
/// <param name="complete">Runs when the presentation has ended.</param>
public sealed record BlessAction(
    BlessItemData data,
    int num,
    bool play,
    BlessAction.Callback? prepare = null,
    BlessAction.Callback? complete = null
)
{
    public delegate void Callback(BlessItemData data, int num);
}
