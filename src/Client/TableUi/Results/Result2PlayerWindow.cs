/*
 * Adapts the inherited result window to two players by overriding its switches and sprite names,
 * and adds a backdrop and a large amount that ShowOwn fills after the base has shown the own
 * share.
 */
namespace Lumora.Client.TableUi;

/// <summary>The older result of the game for two, with a large amount, lines in two columns, no sure-win room and quieter effects.</summary>
public sealed class Result2PlayerWindow : ResultWindow
{
    public Image topBg = null!,
        bg1 = null!;
    public ArtNumber bigMoney = null!;

    protected override float RowOfTwo => 70;

    protected override bool ShowsOtherMultiples => false;

    protected override bool isBaoying => false;

    protected override bool ReportsOfferClick => false;

    /// <summary>
    /// Breaking even at 0 coins is not a loss.
    /// </summary>
    protected override bool CountsAsLoss(CoinShare own) => own.Coins < 0;

    protected override string OutcomeWord(bool lost) => lost ? "erren_shuzi" : "erren_yingzi";

    protected override void ShowOwn(CoinShare own)
    {
        base.ShowOwn(own);
        topBg.Sprite = myMoney < 0 ? "erren_shu" : "erren_ying";
        bg1.Sprite = myMoney < 0 ? "erren_shubanzi" : "erren_yingbanzi";
        // Taking font and text from the own row's look keeps the large amount in step with that
        // row.
        var look = LookOf(own, true);
        bigMoney.SetFont(look.Font);
        bigMoney.SetText(look.Amount);
        // Measured last, since the width depends on the font and text just set.
        bigMoney.Transform.Width = bigMoney.totalWidth;
    }

    protected override void PlayEffect()
    {
        if (myMoney >= 0)
            PlayInSky("jiesuanbaodian", new(269, 95, 0), loops: false);
    }
}
