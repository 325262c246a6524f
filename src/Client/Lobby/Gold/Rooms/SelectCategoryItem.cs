namespace Lumora.Client.Lobby;

/// <summary>A game of the list of all coin games.</summary>
public sealed class SelectCategoryItem : BaseBehaviour
{
    public GameType gameType;

    /// <summary>Lower values are listed first.</summary>
    public int sortPriority;

    /// <summary>The count of players.</summary>
    public Text online = null!;
}
