using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// The older result of a Guangdong round. It shows the local player's lines; clicking a row opens that player's in a pop-up.
/// </summary>
public class ResultWindow : VideoResultWindow
{
    /// <summary>Among the Guangdong rooms, only the sure-win room has this stake.</summary>
    const int SureWinStake = 500;

    public SceneObject groupWinBaseMulti = null!,
        baseMultiGroup = null!;
    public Text labWinBase = null!,
        baseFanLabel = null!,
        baseMultiLabel = null!;

    protected override bool isBaoying => data.BasePoint == SureWinStake;

    protected override Direction FirstShown(CoinShare own) => Direction.Front;

    protected override void ShowOwn(CoinShare own)
    {
        base.ShowOwn(own);
        var worth = own.Guangdong?.BaseMultiResult;
        groupWinBaseMulti.SetActive(worth != null);
        baseMultiGroup.SetActive(false);
        // The button takes the place of the line that spells the patterns out.
        patternText.Object.SetActive(worth == null);
        if (worth == null)
            return;
        labWinBase.Value = $"{worth.TotalBaseMulti}倍";
        var lines = GameUtils.ParseBaseMulti((int)round.EndType, worth);
        baseFanLabel.Value = string.Join('\n', lines.Select(line => line.key));
        baseMultiLabel.Value = string.Join('\n', lines.Select(line => line.value));
    }

    protected void OnBtnBaseMulti() => baseMultiGroup.SetActive(!baseMultiGroup.ActiveSelf);

    protected override void ShowPopDetail(Direction direction)
    {
        if (
            Model?.GetPartnerInfoByDirection(direction) is { } player
            && round.Shares.FirstOrDefault(share => share.Uid == player.Uid)?.Guangdong is { } result
        )
            App.WindowManager.Open(WindowConst.ResultDetailWindow, player, result, round.Guangdong);
    }

    public override void Close(object?[] datas)
    {
        App.WindowManager.Close(WindowConst.ResultDetailWindow);
        base.Close(datas);
    }
}
