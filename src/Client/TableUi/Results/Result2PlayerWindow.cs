namespace Lumora.Client.TableUi;

/// <summary>The older result of the game for two, which has no sure-win room and quieter effects.</summary>
public sealed class Result2PlayerWindow : ResultWindow
{
    protected override bool isBaoying => false;

    protected override bool ReportsOfferClick => false;

    protected override bool CountsAsLoss(CoinShare own) => own.Coins < 0;

    protected override void PlayEffect()
    {
        if (myMoney >= 0)
            PlayInSky("jiesuanbaodian", new(269, 95, 0), loops: false);
    }
}
