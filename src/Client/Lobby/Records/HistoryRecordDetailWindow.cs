namespace Lumora.Client.Lobby;

/// <summary>
/// The rounds of one friend match, a column for each player. It opens with the battle id, the players' names and ids, the match's
/// record, and for a thirty-day match its detail file.
/// </summary>
public sealed class HistoryRecordDetailWindow : BaseWindow
{
    const int Columns = 4;

    public ScrollerList comList = null!;

    /// <summary>Head and foot of the columns, from position 1.</summary>
    public Text[] nameLabel = null!,
        total = null!;
    public IconBase[] avatar = null!;

    /// <summary>Lies behind the local player's column.</summary>
    public Transform myTabBg = null!;

    /// <summary>The lines between the columns, for a match without the local player, whose own column would cover most of them.</summary>
    public Transform[] lines = null!;
    public Text gameTxt = null!,
        roomTxt = null!,
        tipTxt = null!;

    int battleId;

    /// <summary>The players in the order of the columns.</summary>
    public IReadOnlyList<long> uids { get; private set; } = [];

    /// <summary>The match's record is known, so the lobby can come back to it after a replay.</summary>
    public bool canShare { get; private set; }

    /// <summary>The match's game can be played back.</summary>
    internal bool HasReplays { get; private set; }

    public override void InitUI()
    {
        base.InitUI();
        Listen(SocketMsg.SocketHistoryRecordDetail, UpdateData);
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        var args = Args(data);
        if (!args.Require(0, out battleId) || !args.Require(1, out List<string>? names) || !args.Require(2, out List<long>? players))
            return;
        uids = [.. players];
        var record = args.Optional<Bean_Stage_FriendRoomRecord?>(3, null);
        canShare = record != null;
        ShowHeader(names, record);
        if (args.Optional<BattleDetail?>(4, null) is { } detail)
            ShowRounds(
                detail.RoundRecords.Select(round => new Bean_Stage_UserBattlePointWithTime
                {
                    Time = round.EndTime,
                    UserPoints =
                    {
                        round.UserRecords.Select(player => new Bean_Stage_UserBattlePoint { Uid = player.Uid, Point = player.Point }),
                    },
                })
            );
        else
            MahjongSocketCmd.LookHistoryRecordDetail(battleId, uids.Where(uid => uid != GameContext.Uid), MatchReplay.ForDetails);
    }

    public override void Close(object?[] data)
    {
        SetVideoPlayCode(-1);
        base.Close(data);
    }

    public static void SetVideoPlayCode(int playcode) =>
        App.WindowManager.GetWindow<HistoryRecordWindow>(WindowConst.HistoryRecord)?.Group.videoPlaycode = playcode;

    void ShowHeader(List<string> names, Bean_Stage_FriendRoomRecord? record)
    {
        HasReplays = record == null || ReplayLoader.CanShow((GameType)record.GameType);
        var agreed = HistoryRecordWindow.curUseItem?.ItemData.roundNum ?? 0;
        gameTxt.Value = record == null ? "" : GameUtils.GetCategroyDes((GameType)record.GameType);
        roomTxt.Value = record == null ? "" : $"房号:{record.HomeId}  {MatchCaption.RoundsOf(record, agreed)}";
        // Four columns stand closer together than two or three.
        var (start, width) = names.Count == Columns ? (-160, 140) : (-140, 160);
        var players = record?.UserPointList.FirstOrDefault()?.UserPoints;
        myTabBg.Width = width;
        myTabBg.Object.SetActive(uids.Contains(GameContext.Uid));
        for (var column = 0; column < Columns; column++)
        {
            var (label, x, shown) = (nameLabel[column + 1], start + column * width, column < Math.Min(names.Count, uids.Count));
            foreach (var part in (Transform[])[label.Transform, avatar[column + 1].Transform, total[column + 1].Transform])
                Place(part, x, shown);
            if (column > 0)
                Place(lines[column - 1], x - width / 2, shown && !myTabBg.Object.ActiveSelf);
            if (!shown)
                continue;
            var uid = uids[column];
            var own = uid == GameContext.Uid;
            var player = players?.FirstOrDefault(player => player.Uid == uid);
            var name = player?.Nickname ?? names[column];
            (label.Value, label.Colour) = own ? ("我", Palette.Get("ink-900")) : (name, Palette.Get("ink-600"));
            avatar[column + 1].SetData(new IconData(player?.AvatarUrl ?? "", uid));
            if (own)
                App.DisplayUtils.SetLocalPosX(myTabBg, x);
        }

        static void Place(Transform part, float x, bool shown)
        {
            part.Object.SetActive(shown);
            App.DisplayUtils.SetLocalPosX(part, x);
        }
    }

    void UpdateData(object? body)
    {
        if (body is PbMessage { ResStageFriendRoomRecordSplit: { } answer })
            ShowRounds(answer.FriendRoomRecordSplit?.UserPointList ?? []);
    }

    void ShowRounds(IEnumerable<Bean_Stage_UserBattlePointWithTime> unsorted)
    {
        var rounds = MatchReplay.Keep(unsorted, battleId);
        comList.SetData(rounds);
        tipTxt.Value = rounds.Length == 0 ? "该对局已过期或未公开" : "";
        var points = rounds.SelectMany(round => round.UserPoints).ToLookup(player => player.Uid, player => player.Point);
        foreach (var (column, uid) in uids.Take(Columns).Index())
            HistoryRecordDetailItemRender.ShowScore(total[column + 1], points[uid].Sum());
    }
}
