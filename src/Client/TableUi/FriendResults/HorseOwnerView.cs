/*
 * Fills one owner's slot in the reveal. RoundKaiMaWindow switches the slot on and then calls Show,
 * which sets portrait, texts and icons and hides what does not apply, so the slot can serve
 * another owner later.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>An owner of horses in the reveal: portrait, way of winning, number of hits and extra horses.</summary>
public sealed class HorseOwnerView : BaseBehaviour
{
    public IconBase imgAvatar = null!;
    public Image winIcon = null!,
        zhongmaImg = null!;
    public Text labName = null!,
        txt_addHorse = null!;
    public ArtNumber num = null!;
    public SceneObject panel_addHorse = null!;

    public void Show(HorseDraw.Owner owner, bool birds, string? winSprite)
    {
        var player = Model?.GetPartnerInfo(owner.Uid);
        imgAvatar.SetData(new IconData(player?.AvtarUrl ?? "", player?.Uid ?? 0));
        labName.Value = player?.Nickname ?? "";
        winIcon.Object.SetActive(winSprite != null);
        if (winSprite != null)
        {
            winIcon.Sprite = winSprite;
            winIcon.Transform.Width = winIcon.NaturalSize.X;
        }
        zhongmaImg.Sprite = birds ? "zhongniao_wenzi" : "zhongma_kmwenzi";
        num.SetText(owner.Count.ToString());

        // Inherited horses count as extra too, so a single one opens the panel, and it also
        // switches the text from the 加 count to 减 with the figure from GetRemainTheDealer.
        var extra = owner.Horses.Count(horse => horse.Reason != HorseAddType.Hnormal);
        var inherited = owner.Horses.Any(horse => horse.Reason == HorseAddType.HdealerInherit);
        panel_addHorse.SetActive(extra > 0);
        txt_addHorse.Value = inherited ? $"减{GameUtils.GetRemainTheDealer()}马" : $"加{extra}马";
    }
}
