namespace Lumora.Client.Economy;

/// <summary>What a row of the entrance's list of periods shows.</summary>
/// <param name="isCurIndex">It is the current period.</param>
public sealed record CarnivalNumRenderData(int num, bool isSelect, bool isCurIndex);

/// <summary>A row of the entrance's list of periods.</summary>
public sealed class CarnivalNumRender : BaseScrollerListRender
{
    const string ChosenGround = "fridaynight_bg_16_01",
        OtherGround = "fridaynight_bg_17_01";

    public Image bg = null!;
    public Text label = null!;
    public SceneObject currentMark = null!;

    CarnivalNumRenderData Period => (CarnivalNumRenderData)data!;

    public override void DataChanged()
    {
        var chosen = Period.isSelect;
        label.Value = $"第 <size=30>{Period.num:00}</size> 期";
        label.Colour = Palette.Get(chosen ? "ivory-50" : "jade-100");
        bg.Sprite = chosen ? ChosenGround : OtherGround;
        bg.Transform.AnchoredPosition = new(chosen ? 4 : 0, 0);
        currentMark.SetActive(Period.isCurIndex);
    }

    void OnClick() => Object.GetComponentInParents<CarnivalEntranceWindow>()?.OnSelectFid(Period.num);
}
