namespace Lumora.Client.Lobby;

/// <summary>Builds the lobby's background and view when the scene starts.</summary>
public sealed class HallRootView : Component
{
    public Transform parent = null!;

    /// <summary>True for the new lobby, which the server enables per player; false for the older one.</summary>
    public bool isNew = true;

    protected override void OnStart()
    {
        if (isNew && PlayerInfoMgr.Instance.loginData.UseNewHall)
        {
            Templates.Instantiate("NewHallBg", parent);
            Templates.Instantiate("NewHallView", parent);
        }
        else
            Templates.Instantiate("HallView", parent);
    }
}
