/*
 * Takes the record server's answer holding a file's address, downloads that file, parses it as a
 * protobuf message and passes it to the window or the replay engine. Both entry points share
 * Download and differ only in parser and final step. The field running identifies the current
 * request, so a new download replaces the one before. What to open is read from MatchDetails,
 * HistoryRecordWindow and RecordManager when the file arrives, so callers must set it before
 * asking.
 */
using Google.Protobuf;

namespace Lumora.Client.Lobby;

/// <summary>Downloads the detail or replay file of a thirty-day record, one at a time, and opens what it was asked for.</summary>
public sealed class RecordFiles
{
    /// <summary>A longer file is refused.</summary>
    const int MostBytes = 16 << 20;

    /// <summary>Seconds until a download counts as failed.</summary>
    const float TimeOut = 10;
    const string Failed = "战绩下载失败，请稍后再试";

    WebRequest? running;

    public void OnDetailUrl(object? answer) => Download(answer, BattleDetail.Parser, GetLongDetailInfo);

    public void OnReplayUrl(object? answer) => Download(answer, BattleReplay.Parser, GetLongReplayInfo);

    public void StopPost()
    {
        // The field is emptied before the abort, so that a callback caused by it fails the check
        // in Download and shows no error.
        var stopped = running;
        running = null;
        stopped?.Abort();
    }

    void Download<T>(object? answer, MessageParser<T> parser, Action<T> use)
        where T : IMessage<T>
    {
        if (Json.Parse(answer).Text("url") is not { Length: > 0 } url)
        {
            ReplayLoader.Refuse(ReplayLoader.Unavailable);
            return;
        }
        // Reached only with a usable address; an answer without one leaves a running download
        // alone.
        StopPost();
        // An address that already begins with "https:" does not contain "http:" and stays as it
        // is.
        running = WebRequest
            .Get(App.StringUtils.ReplaceUrlStr(url.Replace("http:", "https:")))
            .With("Access-Control-Allow-Origin", "*")
            .With("Content-Type", "application/json")
            .WithTimeOut(TimeOut)
            .WithLimit(MostBytes);
        running
            .Send()
            .Then(request =>
            {
                // A stopped or replaced request may still call back, and its result must not open
                // anything.
                if (request != running)
                    return;
                if (request.Fault != WebFault.None)
                {
                    Log.Debug($"HistroyRecord . LongReplay - err : {request.Fault}");
                    ReplayLoader.Refuse(Failed);
                }
                else if (Parse(parser, request.Data) is { } file)
                    use(file);
                else
                    ReplayLoader.Refuse(ReplayLoader.Damaged);
            });
    }

    static T? Parse<T>(MessageParser<T> parser, byte[] data)
        where T : IMessage<T>
    {
        try
        {
            return parser.ParseFrom(data);
        }
        catch (InvalidProtocolBufferException)
        {
            // A broken file becomes null, which Download reports as damaged.
            return default;
        }
    }

    static void GetLongDetailInfo(BattleDetail detail)
    {
        // The row may show another match by now, so the remembered entry supplies the names, ids
        // and record.
        if (HistoryRecordWindow.curUseItem?.ItemData is not { } match)
            return;
        if (MatchDetails.Purpose == MatchDetails.ForDetail)
            App.WindowManager.Open(WindowConst.HistoryRecordDetail, 0, match.Caption.Names(), match.Caption.Uids(), match.record, detail);
        else
            // Only rows that were downloaded ask for this. The file names the rules by numbers, which a downloaded window may know.
            GameUtils.GetRuleConfig(() =>
                App.WindowManager.Open(WindowConst.FriendRule, detail.HomeConfig, detail.HomeFanConfig, match.record.GameType, 1)
            );
    }

    static void GetLongReplayInfo(BattleReplay file)
    {
        // Checked first, because the index falls back to 0 and an empty file has no round there.
        if (file.RoundReplay.Count == 0)
        {
            ReplayLoader.Refuse(ReplayLoader.Damaged);
            return;
        }
        // The rounds now come from the file, so the list that MatchReplay.Keep may have left is
        // dropped.
        var replay = RecordManager.Instance;
        (replay.recordList, replay.longRecordList) = (null, [.. file.RoundReplay]);
        // The index was chosen before the file was known: 9 in a file of 8 rounds starts the first
        // one instead.
        if (replay.recordIndex < 0 || replay.recordIndex >= file.RoundReplay.Count)
            replay.recordIndex = 0;
        GameUtils.selectReplayInfo = new ReplayInfo { endTime = replay.recordTime };
        ReplayLoader.OpenPacked(file.RoundReplay[replay.recordIndex]);
    }
}
