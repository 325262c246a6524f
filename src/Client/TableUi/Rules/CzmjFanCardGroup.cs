/*
 * Lays out an example hand from left to right, melds first and then the tiles in hand, after
 * removing what an earlier call drew.
 */
namespace Lumora.Client.TableUi;

/// <summary>Draws the example hand of a pattern in a row.</summary>
public sealed class CzmjFanCardGroup : Component
{
    const float MeldStep = 160,
        TileStep = 50;

    public Template meldTemplate = null!,
        tileTemplate = null!;

    public void SetData(CzmjFanCardInfo info)
    {
        Clear();
        ShowContent(info);
    }

    public void Clear() => App.DisplayUtils.RemoveAllChild(Transform);

    void ShowContent(CzmjFanCardInfo info)
    {
        var x = 0f;
        foreach (var meld in info.fuuroList)
        {
            var view = meldTemplate.Instantiate<FrontFuuroItem>(Transform);
            view.SetFuuroInfo(meld);
            // Melds are placed at x itself, but tiles half a step further on. After one meld, x is
            // 160 and the first two tiles stand at 185 and 235.
            view.Transform.AnchoredPosition = new(x, 5);
            x += MeldStep;
        }
        foreach (var cid in info.handCardList)
        {
            var view = tileTemplate.Instantiate<FrontOpenCard>(Transform);
            view.SetGhostFlag(TileKind.IsFlower(cid) && !GameUtils.IsHongZhongXueLiu(), true); // there the red dragons are wild
            view.SetCardInfo(new() { Cid = cid });
            view.Transform.AnchoredPosition = new(x + TileStep / 2, 0);
            x += TileStep;
        }
    }
}
