namespace Lumora.Client.Lobby;

/// <summary>One round in the replay player's list.</summary>
public sealed class RecordListItemData
{
    /// <summary>The round's position in the match, from 0.</summary>
    public int index;
    public long playCode;

    public RecordListItemData SetData(int index, long code)
    {
        (this.index, playCode) = (index, code);
        return this;
    }
}
