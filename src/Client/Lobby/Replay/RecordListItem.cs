namespace Lumora.Client.Lobby;

/// <summary>A row of the replay player's round list.</summary>
public sealed class RecordListItem : BaseScrollerListRender
{
    public Text label = null!;
    public SceneObject selectBg = null!;

    public bool selected { get; private set; }
    public int recordIndex { get; private set; } = -1;
    public long playCode { get; private set; } = -1;

    RecordWindow? Player => Object.GetComponentInParents<RecordWindow>();

    public override void DataChanged()
    {
        if (data is not RecordListItemData round)
            return;
        (recordIndex, playCode) = (round.index, round.playCode);
        label.Value = $"第 {round.index + 1} 局";
        // Rows are reused while the list scrolls, so the window knows which round is marked.
        SetSelected(recordIndex == Player?.PickedRound);
    }

    public int GetRecordIndex() => recordIndex;

    public void SetSelected(bool selected)
    {
        this.selected = selected;
        label.Colour = selected ? Colour.Black : Colour.White;
        selectBg.SetActive(selected);
    }

    void OnClick() => Player?.OnItemClick(recordIndex);
}
