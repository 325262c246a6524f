namespace Lumora.Client.Lobby;

/// <summary>The row of one round in a match's details: its number, replay code, time, everyone's points, and its replay button.</summary>
public sealed class HistoryRecordDetailItemRender : BaseScrollerListRender
{
    const int Columns = 4;

    /// <summary>Round number, replay code and end time.</summary>
    public Text txt1 = null!,
        txt2 = null!,
        txt3 = null!;

    /// <summary>The points, from position 1.</summary>
    public Text[] score = null!;
    public SceneObject replayBtn = null!;

    Bean_Stage_UserBattlePointWithTime Round => (Bean_Stage_UserBattlePointWithTime)data!;
    HistoryRecordDetailWindow Window => Object.GetComponentInParents<HistoryRecordDetailWindow>()!;

    /// <summary>The match of a round that has no replay code: it is replayed from the record server's file.</summary>
    RecordEntry? ThirtyDayMatch => Round.PlayCode == 0 ? HistoryRecordWindow.curUseItem : null;

    public override void DataChanged()
    {
        txt1.Value = $"第{itemIndex + 1}局";
        // Where the codes only count the rounds, they say nothing new.
        txt2.Value = Round.PlayCode > 0 && Round.PlayCode != itemIndex + 1 ? Round.PlayCode.ToString() : "";
        txt3.Value = ChangeDateToString(Round.Time);
        replayBtn.SetActive(Window.HasReplays && (Round.PlayCode > 0 || ThirtyDayMatch != null));
        var uids = Window.uids;
        var (start, step) = uids.Count == Columns ? (-185, 140) : (-165, 160);
        for (var column = 0; column < Columns; column++)
        {
            var text = score[column + 1];
            var player = column < uids.Count ? Round.UserPoints.FirstOrDefault(player => player.Uid == uids[column]) : null;
            text.Object.SetActive(player != null);
            App.DisplayUtils.SetLocalPosX(text.Transform, start + column * step);
            ShowScore(text, player?.Point ?? 0);
        }
    }

    public static string ChangeDateToString(long time) =>
        GameUtils.ConvertTimestampToDate(time * 1000).ToString("HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture);

    public static void ShowScore(Text txt, int num) => (txt.Value, txt.Colour) = (MatchCaption.Signed(num), MeaningColours.OfAmount(num));

    void OnReplay()
    {
        var (replay, records) = (RecordManager.Instance, App.HistoryRecordManager);
        replay.recordIndex = itemIndex;
        records.BeginReplay(inDetails: true);
        if (ThirtyDayMatch?.ItemData is { } match)
        {
            records.ShowReplay(match.startTime, match.record.HomeId);
            return;
        }
        ReplayLoader.Pull(new ReplayInfo().SetData(Round.Time, Round.PlayCode, replay.battleId));
        if (!Window.canShare)
            records.ForgetReplay();
    }
}
