using Google.Protobuf;

namespace Lumora.Client.Lobby;

/// <summary>Reads a recorded round and opens the table on it. A recording that cannot be shown is refused before anything changes.</summary>
public static class ReplayLoader
{
    public const string Damaged = "回放数据已损坏，无法播放",
        Unavailable = "该回放已过期或未公开",
        Unsupported = "App暂不支持此玩法",
        NoReplay = "此玩法暂不支持回放";
    const int ZlibHeader = 2,
        BufferSize = 16 * 1024;

    /// <summary>Sichuan rounds cannot be played back.</summary>
    public static bool CanShow(GameType game) => GameUtils.GetPlayType(game) != PlayType.AreaSc;

    /// <summary>Asks the game server for a round, which then opens unless the player has gone on meanwhile.</summary>
    public static void Pull(ReplayInfo round)
    {
        GameUtils.selectReplayInfo = round;
        Press.Ask(ref RecordManager.Instance.press, () => MahjongSocketCmd.PullReplay(round.playCode, round.battleId));
    }

    /// <summary>A round as the game server sends it.</summary>
    public static void OpenPlain(ByteString data)
    {
        if (RecordManager.Instance.press?.Take() == false)
            return;
        if (data.IsEmpty)
            Refuse(Unavailable);
        else
            Open(() => SRI.Parser.ParseFrom(data));
    }

    /// <summary>A round of a thirty-day replay file.</summary>
    public static void OpenPacked(BattleRoundReplay round)
    {
        if (round.Replay.Length <= ZlibHeader)
            Refuse(Damaged);
        else
            Open(() => SRI.Parser.ParseFrom(GameUtils.UnZipData(round.Replay.ToByteArray(), ZlibHeader, BufferSize)));
    }

    /// <summary>Shows why the replay cannot open. If another round is being watched, returns to the records.</summary>
    public static void Refuse(string reason)
    {
        if (App.WindowManager.GetWindow<RecordWindow>(WindowConst.Record) is { } player)
        {
            player.LeaveBecause(reason);
            return;
        }
        App.HistoryRecordManager.ForgetReplay();
        GameUtils.ToastTips(reason);
    }

    static void Open(Func<SRI> read)
    {
        // A late answer must not overwrite a table that the player has sat down at meanwhile.
        if (
            App.SceneController.IsChanging
            || App.SceneController.GetCurSceneKey() == SceneConst.Game && GameUtils.GetHomeType() != HomeType.REPLAY
        )
            return;
        SRI record;
        try
        {
            record = read();
        }
        catch (Exception e) when (e is InvalidProtocolBufferException or InvalidDataException)
        {
            Log.Warn($"A replay cannot be read: {e.Message}");
            Refuse(Damaged);
            return;
        }
        if (record.Rb is { } start && !CanShow((GameType)start.Cid))
            Refuse(NoReplay);
        else if (!ReplayCheck.IsSound(record))
            Refuse(Damaged);
        else
        {
            RecordManager.Instance.Setmsg(record);
            RecordManager.Instance.Parser(false);
            PlayerInfoMgr.Instance.EnterReplayRoom();
        }
    }
}
