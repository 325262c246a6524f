namespace Lumora.Client.TableUi;

/// <summary>One tile that would win: its face, what it is worth, how many are left.</summary>
public sealed class TingCardFrame : BaseBehaviour
{
    /// <summary>The best tiles stand out in red where they are few enough, and worth this multiple at least.</summary>
    const int MostInRed = 6,
        LeastInRed = 8;

    /// <summary>The multiple; for a hand that wins with any tile, its range.</summary>
    public Text timesLabel0 = null!,
        timesLabel1 = null!;
    public Text countLabel = null!;
    public FrontHandCard tingCard = null!;

    bool isRed;

    /// <param name="info">The tile.</param>
    /// <param name="best">The highest worth in the panel.</param>
    /// <param name="bestCount">How many tiles are worth that.</param>
    /// <param name="allEqual">All are worth the same, so none stands out.</param>
    public void InitWithData(CardTingInfo info, int best, int bestCount, bool allEqual)
    {
        CheckTingCard();
        tingCard.SetGhostTag();
        tingCard.SetCardInfo(new() { Cid = info.Cid });
        isRed = info.Multi == best && !allEqual && bestCount <= MostInRed && info.Multi >= LeastInRed;
        Say(timesLabel0, App.StringUtils.ConvertToChineseUnit(info.Multi), "倍", isRed);
        timesLabel0.Object.SetActive(true);
        timesLabel1.Object.SetActive(false);
        UpdateCardCount(info.RemainCount);
        if (GameUtils.IsCrazyMj() && TileKind.IsFlower(info.Cid))
            tingCard.GetTile().Sprite = "TileFaceHuaCard";
    }

    /// <summary>Shows the entry for a hand that wins with any tile.</summary>
    public void initWithAllData(Bean_Card_TingAll_Info info)
    {
        CheckTingCard();
        var (least, most) = (App.StringUtils.ConvertToChineseUnit(info.MinMulti), App.StringUtils.ConvertToChineseUnit(info.MaxMulti));
        var one = info.MinMulti == info.MaxMulti;
        timesLabel0.Object.SetActive(one);
        timesLabel1.Object.SetActive(!one);
        var label = one ? timesLabel0 : timesLabel1;
        Say(label, one ? least : $"{least}~{most}", "倍", true);
        UpdateCardCount(info.AllCount);
        tingCard.GetTile().Sprite = "any-tile";
        tingCard.SetTingArrowVisible(false);
    }

    public void UpdateCardCount(int count)
    {
        tingCard.MaskCard(count == 0);
        Say(countLabel, count.ToString(), "张", isRed);
    }

    void CheckTingCard() => tingCard.SetIsTingCard(true);

    static void Say(Text label, string number, string unit, bool lit) =>
        label.Value =
            $"<color={(lit ? Meaning.Gain : Meaning.Highlight).OnIvory()}>{number}</color><color={Meaning.Neutral.OnIvory()}>{unit}</color>";
}
