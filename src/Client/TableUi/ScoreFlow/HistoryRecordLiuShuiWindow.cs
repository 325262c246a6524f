/*
 * Open asks the server for one stored round and shows a waiting hint; OnLiushui parses the answer,
 * lets StoredRoundFlow turn it into lines and hands these to the panel. The record, the viewed
 * player and the base point are kept between the two steps, because the lines are worked out from
 * them. Without a record no request is sent and answers are ignored.
 */
namespace Lumora.Client.TableUi;

/// <summary>The score flow of a past coin round, fetched from the server.</summary>
public sealed class HistoryRecordLiuShuiWindow : BaseWindow
{
    const string NothingPaid = "本局没有输赢哦";

    public LiuShuiPanel panel = null!;

    GoldHistoryRecord? record;
    long basePoint,
        viewed;

    /// <summary>The lines that are shown; none until the server has answered.</summary>
    public StoredRoundFlow? Flow { get; private set; }

    /// <param name="data">The record, and the base point of its room.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        record = Args(data).Optional<GoldHistoryRecord>(0);
        basePoint = Args(data).Optional(1, 0L);
        // Registered before the request below goes out, so that its answer finds a listener.
        Listen(SocketMsg.SocketHistoryRecordLiuShui, OnLiushui);
        panel.ShowHint(record == null ? NothingPaid : "正在获取流水信息...");
        if (record == null)
            return;
        // The round is seen through the eyes of the player whose role window is open, if a player
        // is set there, and otherwise through the user's own. The same id goes into the request
        // and into the flow, so signs and seats fit that player.
        viewed =
            App.WindowManager.IsShow(WindowConst.RoleInfoWindow) && App.RoleInfoManager.CurScoreUid is not 0 and var other
                ? other
                : GameContext.Uid;
        MahjongSocketCmd.ReqGoldRecordLiuShui(record.BattleId, record.TimeStamp, viewed);
    }

    void OnLiushui(object? body)
    {
        if (record == null || body is not PbMessage { ResStageGoldRoomRecord: { } answer })
            return;
        Game_Coin_Record stored;
        try
        {
            // Unreadable data ends in a hint, and Flow keeps the value it had.
            stored = Game_Coin_Record.Parser.ParseFrom(answer.RecordData);
        }
        catch (Google.Protobuf.InvalidProtocolBufferException broken)
        {
            Log.Warn($"The stored round {record.BattleId} cannot be read: {broken.Message}");
            panel.ShowHint("流水信息有误，请稍后再试");
            return;
        }
        Log.Debug($"OnLiuShui :: recordData : {LogText.Of(stored)}");
        var flow = Flow = new(record, stored, viewed, basePoint);
        panel.ShowCurrency(GameUtils.IsBeanType(record.GameKind));
        // The constructor has already encoded the lines, so empty lists here mean that the round
        // holds nothing to show.
        if (flow.Results.Count + flow.Payments.Count == 0)
            panel.ShowHint(NothingPaid);
        else if (flow.IsSichuan)
            ShowLiuShuiScmj(flow);
        else
            ShowLiuShuiGdmj(flow);
    }

    void ShowLiuShuiGdmj(StoredRoundFlow flow) => panel.Show(flow.Total, flow.Results, flow.Tags, flow.Payments);

    /// <summary>One list of all lines, without a result block.</summary>
    void ShowLiuShuiScmj(StoredRoundFlow flow) => panel.Show(flow.Total, [], [], flow.Payments);
}
