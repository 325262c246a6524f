/*
 * Fills a pop-up from a player, his result and the round. Open puts the base multiple's lines into
 * a folding list and those from CoinRound.GuangdongLines into a second one, with a notice when
 * that is empty. Both go through Fill, which clears the old rows and builds new ones from one
 * template; OnDetailBtn folds and unfolds the first list.
 */
namespace Lumora.Client.TableUi;

/// <summary>One player's scoring in a Guangdong coin round, opened from the older result windows.</summary>
public sealed class ResultDetailWindow : BaseWindow
{
    const int MostBaseLines = 4,
        LineHeight = 31;

    public Text labPopTitle = null!,
        labPopTotalMulti = null!,
        labBeishu = null!;
    public SceneObject baseMultiGroup = null!,
        list = null!,
        emptyText = null!;
    public Transform baseMultiTrans = null!,
        extralMultiTrans = null!;
    public Template lineTemplate = null!;

    /// <param name="datas">The player, his result, and the round.</param>
    public override void Open(object?[] datas)
    {
        base.Open(datas);
        if (
            !Args(datas).Require(0, out Bean_Desk_PartnerInfo? popUserInfo)
            || !Args(datas).Require(1, out Bean_Desk_ResultItemInfo? popData)
            || !Args(datas).Require(2, out Bean_Desk_RoundItemInfo? info)
        )
            return;
        // Each opening starts folded, whatever OnDetailBtn left behind.
        list.SetActive(false);
        labPopTitle.Value = popUserInfo.Nickname + "的战绩详情";
        // Zero still reads 共赢0倍; only a negative FanNum leaves the total blank.
        labPopTotalMulti.Value = popData.FanNum >= 0 ? $"共赢{popData.FanNum}倍" : "";
        var worth = popData.BaseMultiResult;
        baseMultiGroup.SetActive(worth != null);
        labBeishu.Value = $"{worth?.TotalBaseMulti}倍";
        var baseMulti = worth != null ? GameUtils.ParseBaseMulti(info.EndType, worth) : [];
        foreach (var line in baseMulti)
            Log.Debug($"baseMulti[k].key {line.key}");
        Fill(baseMultiTrans, baseMulti);
        // Counts the rows just built, so it must follow Fill: two lines give 62, while six are
        // capped at four and give 124.
        list.Transform.Height = Math.Min(baseMultiTrans.ChildCount, MostBaseLines) * LineHeight;
        Fill(extralMultiTrans, CoinRound.GuangdongLines(info, popData));
        emptyText.SetActive(extralMultiTrans.ChildCount == 0);
    }

    void Fill(Transform content, List<BeanResultMap> lines)
    {
        App.DisplayUtils.RemoveAllChild(content);
        foreach (var line in lines)
            lineTemplate.Instantiate<ResultFanItemRender>(content).SetValue(line.key, line.value);
    }

    void OnDetailBtn() => list.SetActive(!list.ActiveSelf);
}
