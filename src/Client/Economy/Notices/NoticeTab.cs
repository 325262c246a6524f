namespace Lumora.Client.Economy;

/// <summary>One tab in the left column of the notice window.</summary>
public sealed class NoticeTab : BaseBehaviour
{
    public SceneObject TabBg = null!,
        Red = null!;
    public Text TapTxt = null!;
    public Image Tag = null!;

    public int index { get; private set; }
    public ActivityVO? data { get; private set; }

    public void UpdateData(int index, string txt, bool red, ActivityVO? vo)
    {
        (this.index, TapTxt.Value, data) = (index, txt, vo);
        SetRed(vo?.IsUnseen ?? red);
        Tag.Object.SetActive(vo is { tag: not 0 });
        Tag.Sprite = vo?.tag switch
        {
            1 => "gg_jb",
            2 => "gg_zs",
            3 => "pic_mjz",
            _ => Tag.Sprite,
        };
    }

    public void SetSelect(bool selected) => TabBg.SetActive(selected);

    public void SetRed(bool red) => Red.SetActive(red);

    public string GetTabTxt() => TapTxt.Value;

    void onTab() => Object.GetComponentInParents<NoticeWindow>()!.OnLeftTab(index);
}
