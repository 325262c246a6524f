namespace Lumora.Client.Lobby;

/// <summary>A tab in the left column of the player-information window.</summary>
public sealed class RoleInfoTab : Component
{
    public SceneObject TabBg = null!;
    public Text TapTxt = null!;
    int index;

    public void UpdateData(int position, string text) => (index, TapTxt.Value) = (position, text);

    [CalledByPatches]
    public string GetTabTxt() => TapTxt.Value;

    /// <summary>Lets a light sweep over the tab whenever it is the selected one.</summary>
    public void StartSweep()
    {
        if (TabBg.GetComponent<TabButtonSpine>() != null)
            return;
        var sweep = TabBg.AddComponent<TabButtonSpine>();
        sweep.SpinePos = new(-17, 0, 0);
        sweep.InitSpine();
    }

    public void SetSelect(bool selected)
    {
        TabBg.SetActive(selected);
        TapTxt.Colour = OfTab(selected);
    }

    void onTab() => App.WindowManager.GetWindow<NewRoleInfoWindow>(WindowConst.RoleInfoWindow)?.OnTab(index);
}
