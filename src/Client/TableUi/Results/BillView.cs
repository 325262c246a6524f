/*
 * Fills the footer from a CoinBill, whose Correction decides whether the deduction and the final
 * amount are shown.
 */
namespace Lumora.Client.TableUi;

/// <summary>The footer of a player's payments: their total, any deduction with its reason, and the coins actually moved.</summary>
public sealed class BillView : BaseBehaviour
{
    public Text totalWords = null!,
        totalCoins = null!,
        reasonWords = null!,
        reasonCoins = null!,
        paidWords = null!,
        paidCoins = null!;
    public SceneObject reasonLine = null!,
        paidLine = null!;

    public void Show(CoinBill bill)
    {
        totalWords.Value = $"合计 {App.StringUtils.Exact(bill.Multiple)}倍 × {bill.Stake}";
        Write(totalCoins, bill.Due);
        reasonLine.SetActive(bill.Correction != 0);
        paidLine.SetActive(bill.Correction != 0);
        reasonWords.Value = bill.Reason;
        Write(reasonCoins, bill.Correction);
        paidWords.Value = bill.Coins > 0 ? "实收" : "实付";
        Write(paidCoins, bill.Coins);
    }

    static void Write(Text label, long coins)
    {
        label.Value = App.StringUtils.Exact(coins);
        // The colour is derived from the formatted text, so the text must be set first.
        label.Colour = ResultFanItemRender.ColourOf(label.Value);
    }
}
