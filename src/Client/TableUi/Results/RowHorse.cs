namespace Lumora.Client.TableUi;

/// <summary>A horse in its owner's row of the result: marked as won or lost, or dimmed when it changed nothing.</summary>
public sealed class RowHorse : BaseBehaviour
{
    const float Missed = 0.55f,
        AboveMark = 7;

    public Image tile = null!,
        mark = null!;
    public Text markText = null!;

    public void Show(int cid, bool? won, float width)
    {
        Transform.Width = width;
        tile.Transform.Height = width * 1.5f;
        tile.Sprite = ShowCardItem.FaceOf(cid);
        tile.Alpha = won == null ? Missed : 1;
        App.DisplayUtils.SetLocalPosY(tile.Transform, won == null ? 0 : AboveMark);
        mark.Object.SetActive(won != null);
        mark.Colour = Colour.Parse(won == true ? "cinnabar-500" : "jade-700");
        markText.Value = won == true ? "赢" : "输";
    }
}
