namespace Lumora.Client.TableUi;

/// <summary>A horse in its owner's row of the result: marked as won or lost, or dimmed when it changed nothing.</summary>
public sealed class RowHorse : BaseBehaviour
{
    const float AboveMark = 7;

    public DisplayCard card = null!;
    public Image mark = null!;
    public Text markText = null!;

    public void Show(int cid, bool? won, float width)
    {
        Transform.Width = width;
        var scale = width / card.Transform.Width;
        card.Transform.LocalScale = new(scale, scale, 1);
        card.SetCardInfo(
            cid,
            won switch
            {
                null => DisplayCardEnum.HorseMiss,
                true => DisplayCardEnum.HorseHit,
                false => DisplayCardEnum.HorseLose,
            }
        );
        App.DisplayUtils.SetLocalPosY(card.Transform, won == null ? 0 : AboveMark);
        mark.Object.SetActive(won != null);
        mark.Colour = Palette.Get(won == true ? "cinnabar-700" : "jade-700");
        markText.Value = won == true ? "赢" : "输";
    }
}
