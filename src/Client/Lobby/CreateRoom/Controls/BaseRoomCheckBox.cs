using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>A control of the room form that opens the window's shared drop-down list.</summary>
public abstract class BaseRoomCheckBox : Component
{
    /// <summary>The height that the list keeps clear of.</summary>
    public float groupHeight = 34;

    public abstract List<string> GetOptions();
    public abstract void AddChangeFunc(Action func);
    public abstract void SetSelectIndex(int index);
    public abstract int GetSelectIndex();

    /// <summary>The middle of the button that the list belongs to.</summary>
    public abstract Vector3 GetShowGlobalPos();

    /// <summary>The width of the list's entries; 0 for the list's own.</summary>
    public abstract float GetOptionLabelWidth();

    /// <summary>Only the create window has a list; in a read-only rule view nothing opens.</summary>
    protected void OpenList(float labWidth) => CreateFriendRoomWindow.Shown?.createRoomList.ShowListBtn(this, labWidth);

    protected static Vector3 MiddleOf(Transform button) => button.ToWorld(new(button.Corner + button.Size / 2, 0));
}
