using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The one drop-down list of the create window, shared by all its options.</summary>
public sealed class CreateFriendRoomScoreList : Component
{
    const float startItemWidth = 160,
        ItemHeight = 42;

    public ListButton createRoomListBtn = null!;
    public int fontSize = 24;

    /// <summary>The list's frame while it is open.</summary>
    public SceneObject? OpenFrame => createRoomListBtn.Object.Active ? createRoomListBtn.bg0 : null;

    /// <summary>Opens the list above a control in the lower half of the screen, else below it.</summary>
    public void ShowListBtn(BaseRoomCheckBox checkBox, float labWidth)
    {
        var list = createRoomListBtn;
        var entries = checkBox.GetOptions();
        var width = labWidth > 0 ? labWidth : checkBox.GetOptionLabelWidth();
        list.Init(width > 0 ? width : startItemWidth, ItemHeight, fontSize);
        list.SetSelectFun(checkBox.SetSelectIndex);
        list.Object.SetActive(true);
        list.SetItems(entries, checkBox.GetSelectIndex());

        var anchor = checkBox.GetShowGlobalPos();
        list.Transform.Position = anchor;
        if (anchor.Y < 0)
            list.Transform.LocalPosition += new Vector3(0, (checkBox.groupHeight + ItemHeight * entries.Count) / 2, 0);
        else
            list.FitPosForTop(checkBox.groupHeight);
    }

    public void HideListBtn() => createRoomListBtn.Object.SetActive(false);

    [CalledByPatches]
    public Vector2 GetListSize() => createRoomListBtn.bg0.Transform.Size;
}
