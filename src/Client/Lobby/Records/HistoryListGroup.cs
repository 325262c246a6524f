namespace Lumora.Client.Lobby;

/// <summary>The drop-down of the day options. A tap beside it closes it.</summary>
public sealed class HistoryListGroup : Component
{
    const float ItemHeight = 44,
        Lift = 3;

    public ListButton historyRoomList = null!;

    Transform? showListParent;

    /// <summary>Opens the list below the anchor; when it is open there already, closes it.</summary>
    public void ShowListBtn(List<string> labels, int index, ListSelectDelegate callback, Transform anchor)
    {
        if (anchor == showListParent && historyRoomList.Object.Active)
        {
            HideListBtn();
            return;
        }
        showListParent = anchor;
        Object.SetActive(true);
        historyRoomList.Object.SetActive(true);
        historyRoomList.Init(anchor.Width - 20, ItemHeight, 20);
        historyRoomList.SetSelectFun(chosen =>
        {
            HideListBtn();
            callback(chosen);
        });
        historyRoomList.SetItems(labels, index);
        // The list hangs from its upper edge.
        var below = (anchor.Height + historyRoomList.Transform.Height + ItemHeight) / 2 - Lift;
        historyRoomList.Transform.LocalPosition = Transform.ToLocal(anchor.Position) - new System.Numerics.Vector3(0, below, 0);
    }

    public void HideListBtn() => Object.SetActive(false);
}
