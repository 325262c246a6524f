/*
 * Turns payment records into the lines and the total that the model keeps as liushuiInfo and
 * liushuiTotalMoney. During the round EncodeLS rebuilds both from the journal, with Line wording
 * each entry and Mark or MarkCrazy adding the broke and capped labels. At the end GetLiushuiDuiju
 * finds the local player's result, and EncodeLiuShui replaces the same list and total, with
 * MarkResult or MarkCrazyResult for the labels. Both paths take the sign of Amount to tell a
 * payment from an income, and put labels on through AddOnce where the same text could come up
 * twice.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The score flow of the Sichuan family: in a coin match each payment of the running round, newest first; in the end every line of the
/// local player's result. Each line names the patterns it was for.
/// </summary>
public sealed partial class ScmjGameControllerCompt
{
    /// <summary>What the record of a result line says about each player in it.</summary>
    const int Broke = 1,
        Capped = 2;

    const string OwnBroke = "本家破产",
        OwnCapped = "本家封顶";

    static long Own => GameContext.Uid;
    static int Category => Room?.category ?? 0;
    static bool IsCrazy => GameUtils.IsCrazyMjType(Category);

    /// <summary>
    /// Bean types carry their amount in the 64-bit field, the others in the int. Signs and totals
    /// should go through here, so that the field that counts is read.
    /// </summary>
    static long Amount(int score, long score64) => GameUtils.IsBeanType(Category) ? score64 : score;

    // ---- the running round ----

    public override void EncodeLS(IReadOnlyList<Bean_Desk_JournalAccountInfo>? data)
    {
        // Null data leaves the present flow untouched, whereas an empty list clears it.
        if (data == null || Model is not { } model)
            return;
        model.ClearScoreFlow();
        // Tested after the clearing, so a match without coins is left with a cleared flow.
        if (!IsCoinMatch)
            return;
        foreach (var entry in data)
        {
            // Each entry goes to the front, so the last one in data ends up on top. The event
            // follows once both the list and the total include the entry.
            model.liushuiInfo.Insert(0, Line(model, entry));
            model.liushuiTotalMoney += Amount(entry.Score, entry.Score64);
            App.MessageCenter.Dispatch(EventConst.OnLiuShuiInfoInsertedToModelList);
        }
    }

    static LiuShuiData Line(GameModel model, Bean_Desk_JournalAccountInfo entry)
    {
        // A negative amount means that the local player paid; zero counts as not paid.
        var paid = Amount(entry.Score, entry.Score64) < 0;
        var line = new LiuShuiData(0)
        {
            title =
                ScmjPaymentText.JournalName((ActionType)entry.AccountCountType, paid, Category)
                + ScmjPaymentText.Worth(entry.MultiInfo, Category, inJournal: true, namesOpenHand: true),
            beishu = App.StringUtils.ConvertToChineseUnit(entry.Multi) + "倍",
            money = entry.Score,
            money64 = entry.Score64,
            payType = entry.PayType,
            cid = entry.HuCard,
            fangwei = entry.SourceUid == Own ? Payers(model, entry) : model.GetPlayerFangWei(entry.SourceUid),
        };
        if (IsCrazy)
            MarkCrazy(model, entry, line, paid);
        else
            Mark(model, entry, line);
        // An empty seat text is only logged; the line is still shown. It arises, for example, when
        // Payers gets an empty LoserUids.
        if (line.fangwei.Length == 0)
            Log.Warn($"A line of the score flow names no seat: player {entry.SourceUid}, {entry.LoserUids.Count} others.");
        return line;
    }

    /// <summary>Lists who paid the local player. For a self-drawn win the record lists the winner first.</summary>
    static string Payers(GameModel model, Bean_Desk_JournalAccountInfo entry)
    {
        var others = entry.LoserUids;
        // The same count means different things in the two cases. With 3 uids, a self-drawn win
        // has the winner and two payers, giving 两家, while any other payment has three payers,
        // giving 三家. With one payer the seat is named, from index 1 after the winner or from index
        // 0. A record without MultiInfo takes the second case.
        return entry.MultiInfo is { Tumo: >= 1 }
            ? others.Count switch
            {
                4 => "三家",
                3 => "两家",
                2 => model.GetPlayerFangWei(others[1]),
                _ => "",
            }
            : others.Count switch
            {
                4 or 3 => "三家",
                2 => "两家",
                1 => model.GetPlayerFangWei(others[0]),
                _ => "",
            };
    }

    static bool ShowsBroke => Room?.serverId != AppGuideManager.SafeRoom;

    static void MarkCrazy(GameModel model, Bean_Desk_JournalAccountInfo entry, LiuShuiData line, bool paid)
    {
        if (ShowsBroke)
        {
            // When the local player is the source, every broke player is named by seat. On another
            // player's line only the local player's own ruin is noted, and not on a line with a
            // gain.
            if (entry.SourceUid == Own)
                AddOnce(line, entry.BreakUsers.Select(uid => model.GetPlayerFangWei(uid) + "破产"));
            else if (line.money <= 0 && entry.BreakUsers.Contains(Own))
                AddOnce(line, OwnBroke);
        }
        // On the local player's own line the block above may have added the same text already;
        // AddOnce keeps it single.
        if (entry.AccountCountType == (int)ActionType.Ron && !paid)
            AddOnce(line, entry.BreakUsers.Where(Concerned).Select(uid => model.GetPlayerFangWei(uid) + "破产"));
        // A player in both lists gets one label, and players who are neither the local player nor
        // the source are left out.
        AddOnce(line, entry.WinOverUsers.Concat(entry.WinMaxUsers).Where(Concerned).Select(uid => model.GetPlayerFangWei(uid) + "封顶"));

        bool Concerned(long uid) => uid == Own || uid == entry.SourceUid;
    }

    static void Mark(GameModel model, Bean_Desk_JournalAccountInfo entry, LiuShuiData line)
    {
        // The local player's own line names everyone who went broke, but a cap only if it is the
        // local player's.
        if (entry.SourceUid == Own)
        {
            if (ShowsBroke)
                line.labels.AddRange(entry.BreakUsers.Select(uid => model.GetPlayerFangWei(uid) + "破产"));
            if (entry.WinOverUsers.Contains(Own))
                AddOnce(line, OwnCapped);
            return;
        }
        // On another player's line this test stands before the capped labels as well as the broke
        // one, so a gain gets neither.
        if (!ShowsBroke || line.money > 0)
            return;
        if (entry.BreakUsers.Contains(Own))
            AddOnce(line, OwnBroke);
        AddOnce(
            line,
            entry.WinOverUsers.Where(uid => uid == Own || uid == entry.SourceUid).Select(uid => model.GetPlayerFangWei(uid) + "封顶")
        );
    }

    static void AddOnce(LiuShuiData line, string label)
    {
        // Compares the text, not the player: two uids that give the same wording share one label.
        if (!line.labels.Contains(label))
            line.labels.Add(label);
    }

    static void AddOnce(LiuShuiData line, IEnumerable<string> labels)
    {
        foreach (var label in labels.ToList())
            AddOnce(line, label);
    }

    // ---- the end of the round ----

    public override void GetLiushuiDuiju(Push_Desk_RoundEndInfo? roundEndInfo)
    {
        if (roundEndInfo == null || Model is not { } model)
            return;
        // Without a result for the local player the flow of the running round stays as it was. The
        // round's points are taken in either case.
        if (roundEndInfo.BeanDeskSCMJRoundItemInfo?.ResultList.FirstOrDefault(result => result.Uid == Own) is { } own)
            EncodeLiuShui(own);
        model.TakeRoundPoints(roundEndInfo);
    }

    /// <summary>
    /// Replaces the running flow. Unlike EncodeLS it keeps the order of the records, runs outside
    /// coin matches too and sends no event.
    /// </summary>
    public void EncodeLiuShui(Bean_Desk_SCMJ_ResultItemInfo result)
    {
        if (Model is not { } model)
            return;
        model.liushuiTotalMoney = 0;
        model.liushuiInfo.Clear();
        foreach (var entry in result.ResultPointInfo)
        {
            var amount = Amount(entry.Score, entry.Score64);
            // FanCal writes the sign and a closing space: outside coin matches 3 becomes "+3倍 ", 0
            // becomes "+0倍 " and -2 becomes "-2倍 ".
            var line = new LiuShuiData(0)
            {
                title = ScmjPaymentText.ResultName(entry.WinType, amount < 0, IsCrazy) + ScmjPaymentText.Worth(entry.MutiInfo, Category),
                beishu = FanCal(entry.FanNum),
                money = entry.Score,
                money64 = entry.Score64,
                payType = entry.PayType,
                cid = entry.WinCardInfo?.Cid ?? 0,
                fangwei = entry.Others.Count switch
                {
                    3 => "三家",
                    2 => "两家",
                    1 => Seat(entry.Others[0]),
                    _ => "",
                },
            };
            if (IsCrazy)
                MarkCrazyResult(entry, line, amount < 0, Own, Seat);
            else
                MarkResult(entry, line, Seat);
            model.liushuiInfo.Add(line);
            model.liushuiTotalMoney += amount;
        }
    }

    static string Seat(long uid) => GameUtils.GetDirectionChn(uid, -1);

    /// <summary>In coin matches with Chinese units.</summary>
    public static string FanCal(int n) =>
        $"{(n >= 0 ? "+" : "")}{(IsCoinMatch ? App.StringUtils.ConvertToChineseUnit(n) : n.ToString())}倍 ";

    /// <summary>
    /// Needs no model, as the caller passes in how a seat is named. OverOrBreak is the local
    /// player's own code.
    /// </summary>
    internal static void MarkResult(Bean_Desk_Result_Point_Info_XL entry, LiuShuiData line, Func<long, string> seat)
    {
        if (entry.OverOrBreak == Broke)
            AddOnce(line, OwnBroke);
        if (entry.OverOrBreak == Capped)
            AddOnce(line, OwnCapped);
        // The codes belong to the players by position, so with unequal counts nobody could be
        // matched and the others get no label. With Others 7 and 9 and codes 1 and 2, player 7 is
        // marked 破产 and player 9 封顶.
        if (entry.Others.Count != entry.OtherSOverOrBreak.Count)
            return;
        foreach (var (uid, code) in entry.Others.Zip(entry.OtherSOverOrBreak))
            if (code is Broke or Capped)
                AddOnce(line, seat(uid) + (code == Broke ? "破产" : "封顶"));
    }

    internal static void MarkCrazyResult(
        Bean_Desk_Result_Point_Info_XL entry,
        LiuShuiData line,
        bool paid,
        long own,
        Func<long, string> seat
    )
    {
        // The cap belongs to whoever receives: the local player when not paying, otherwise the
        // others. MaxWin alone is enough, and on a paid line it caps everyone in Others.
        if (!paid && (entry.MaxWin || entry.WinOverUsers.Contains(own)))
            AddOnce(line, OwnCapped);
        if (paid)
            AddOnce(line, entry.Others.Where(uid => entry.MaxWin || entry.WinOverUsers.Contains(uid)).Select(uid => seat(uid) + "封顶"));
        // Three broke players are merged into one label; with fewer, each is named by seat.
        if (entry.BreakUids.Count == 3)
            AddOnce(line, "三家破产");
        else
            AddOnce(line, entry.BreakUids.Select(uid => seat(uid) + "破产"));
    }
}
