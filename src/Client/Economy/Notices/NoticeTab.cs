/*
 * Shows one tab from what NoticeWindow passes to UpdateData and reports a click back with its
 * index, which must equal its place in that side's list.
 */
namespace Lumora.Client.Economy;

/// <summary>One tab in the left column of the notice window.</summary>
public sealed class NoticeTab : BaseBehaviour
{
    // What an entry promises, by its tag.
    const int Coins = 1,
        Diamonds = 2,
        Gift = 3;

    public SceneObject TabBg = null!,
        Red = null!;
    public Text TapTxt = null!;
    public Image Tag = null!;

    public int index { get; private set; }
    public ActivityVO? data { get; private set; }

    public void UpdateData(int index, string txt, bool red, ActivityVO? vo)
    {
        this.index = index;
        TapTxt.Value = txt;
        data = vo;
        // An entry's own unseen state decides; the argument counts only for tabs without an entry.
        SetRed(vo?.IsUnseen ?? red);
        Tag.Object.SetActive(vo is { tag: not 0 });
        // An unknown tag keeps the present picture.
        Tag.Sprite = vo?.tag switch
        {
            Coins => "gg_jb",
            Diamonds => "gg_zs",
            Gift => "pic_mjz",
            _ => Tag.Sprite,
        };
    }

    public void SetSelect(bool selected) => TabBg.SetActive(selected);

    public void SetRed(bool red) => Red.SetActive(red);

    public string GetTabTxt() => TapTxt.Value;

    /// <summary>
    /// Needs a NoticeWindow among its parents.
    /// </summary>
    void onTab() => Object.GetComponentInParents<NoticeWindow>()!.OnLeftTab(index);
}
