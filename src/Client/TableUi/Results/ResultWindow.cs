using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The older result of a Guangdong round. The sheet shows the own lines; a row opens its player's in a pop-up.</summary>
public class ResultWindow : VideoResultWindow
{
    const int SureWinStake = 500;

    protected override bool isBaoying => data.BasePoint == SureWinStake;

    protected override Direction FirstShown(CoinShare own) => Direction.Front;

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
