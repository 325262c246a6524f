/*
 * Fills Payments and Total for a Sichuan round from one of two sources. The constructor tries
 * GetLiushuiDuijuScmj first and calls EncodeLsScmj only if that returns false, so the two never
 * add up the same round twice. Results and Tags stay empty here; notes on broke or capped players
 * go into the labels of the single lines.
 */
namespace Lumora.Client.TableUi;

/// <summary>The lines of a stored Sichuan round, worded as at the table.</summary>
public sealed partial class StoredRoundFlow
{
    bool IsCrazy => GameUtils.IsCrazyMjType(record.GameKind);

    /// <summary>
    /// The sign comes from the 64-bit score in a bean game and from the plain score otherwise.
    /// </summary>
    bool IsLoss(int score, long score64) => (GameUtils.IsBeanType(record.GameKind) ? score64 : score) < 0;

    /// <summary>If the round has no result for the player, uses the payment journal instead, latest first.</summary>
    void EncodeLsScmj()
    {
        foreach (var entry in stored.JournalAccountInfoList)
        {
            var actor = entry.SourceUid;
            var line = new LiuShuiData(RecordLine)
            {
                title =
                    ScmjPaymentText.JournalName((ActionType)entry.AccountCountType, IsLoss(entry.Score, entry.Score64), record.GameKind)
                    + ScmjPaymentText.Worth(entry.MultiInfo, record.GameKind, inJournal: true),
                beishu = App.StringUtils.ConvertToChineseUnit(entry.Multi) + "倍",
                money = entry.Score,
                money64 = entry.Score64,
                payType = entry.PayType,
                cid = entry.HuCard,
                // The list of payers begins with the winner after a self-drawn win, but not after a kong.
                fangwei = actor == own ? SeatsOf([.. entry.LoserUids.Where(uid => uid != own)]) : GetPlayerFangWei(actor),
            };
            // In a crazy game every capped player is named, whoever received the payment. The
            // later call then adds no label twice, since TagCapped leaves out those already on the
            // line.
            if (IsCrazy)
                TagCapped(line, entry.WinOverUsers);
            TagBroke(line, entry, actor);
            // If the viewed player is the source of the entry, all its capped players are named.
            // Otherwise only he himself is, and only where ShowsBroke holds and the line's money
            // is not above zero.
            TagCapped(line, entry.WinOverUsers.Where(uid => actor == own || uid == own && ShowsBroke && line.money <= 0));
            Payments.Insert(0, line);
            // The 64-bit score counts unless it is 0: scores of -300 and 0 add -300 to the total.
            Total += entry.Score64 != 0 ? entry.Score64 : entry.Score;
        }
    }

    void TagCapped(LiuShuiData line, IEnumerable<long> players) =>
        line.labels.AddRange(players.Select(uid => GetPlayerFangWei(uid) + "封顶").Except(line.labels).ToList());

    /// <summary>Builds the lines of the player's result; false when the round holds none.</summary>
    bool GetLiushuiDuijuScmj()
    {
        // Finding the player's item is enough: even if it has no points the answer is true, and
        // the journal is not used.
        if (stored.BeanDeskSCMJRoundItemInfo?.ResultList.FirstOrDefault(item => item.Uid == own) is not { } result)
            return false;
        EncodeLiuShuiScmj(result);
        return true;
    }

    void EncodeLiuShuiScmj(Bean_Desk_SCMJ_ResultItemInfo result)
    {
        foreach (var point in result.ResultPointInfo)
        {
            // Decided once per point, so that the title and the crazy-game marks agree on who
            // paid.
            var paid = IsLoss(point.Score, point.Score64);
            var line = new LiuShuiData(RecordLine)
            {
                title =
                    ScmjPaymentText.ResultName(point.WinType, paid, IsCrazy)
                    + ScmjPaymentText.Worth(point.MutiInfo, record.GameKind, namesOpenHand: true),
                beishu = Multiple(point.FanNum) + " ",
                money = point.Score,
                money64 = point.Score64,
                payType = point.PayType,
                cid = point.WinCardInfo?.Cid ?? 0,
                fangwei = SeatsOf(point.Others),
            };
            // Both calls get the finished line to mark, and the seat function because seats depend
            // on the viewed player.
            if (IsCrazy)
                ScmjGameControllerCompt.MarkCrazyResult(point, line, paid, own, GetPlayerFangWei);
            else
                ScmjGameControllerCompt.MarkResult(point, line, GetPlayerFangWei);
            Payments.Add(line);
            Total += point.Score64 != 0 ? point.Score64 : point.Score;
        }
    }
}
