namespace Lumora.Client.Economy;

/// <summary>The blessing icon during play; it sparkles until it is first clicked.</summary>
public sealed class BlessImgIcon : BlessEntry
{
    public SceneObject anim = null!;

    public override void ShowIcon(bool show)
    {
        base.ShowIcon(show);
        anim.SetActive(show && GameUtils.GetLocalStorage(LocalStorageKey.BlessImgIconClick) != "true");
    }

    public void OnClick()
    {
        GameUtils.SetLocalStorage(LocalStorageKey.BlessImgIconClick, "true");
        anim.SetActive(false);
        OpenChooser(inPlay: true);
    }
}
