using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The older result of a Sichuan round.</summary>
public sealed class ScmjResultWindow : VideoResultWindow
{
    protected override bool isBaoying => Room?.serverId == SureWinRoom.ServerId;

    /// <summary>A round that ends with the wall has its winners and losers too.</summary>
    protected override bool MayOffer => true;

    protected override Direction FirstShown(CoinShare own) => Direction.Front;

    /// <summary>One line for each of a player's payments.</summary>
    /// <param name="data">The player's result.</param>
    /// <param name="myUid">The player from whom the seats are named; 0 for the local one.</param>
    public static List<BeanResultMap> ParseExtralMulti(Bean_Desk_SCMJ_ResultItemInfo data, long myUid) =>
        [.. data.ResultPointInfo.Select(one => ScmjScoreLines.Plain(one, myUid != 0 ? myUid : GameContext.Uid))];

    protected override List<ResultLine> SichuanLines(Bean_Desk_SCMJ_ResultItemInfo result) =>
        [.. ParseExtralMulti(result, result.Uid).Zip(result.ResultPointInfo, ScmjScoreLines.Split)];
}
