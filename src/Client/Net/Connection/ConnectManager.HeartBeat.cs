using System.Collections;
using System.Net.NetworkInformation;

namespace Lumora.Client.Net;

/// <summary>The heart-beat: detects a dead connection and measures the round-trip delay.</summary>
public sealed partial class ConnectManager
{
    const int BeatSeconds = 10;

    /// <summary>How often the delay is looked at that the player sees, in seconds.</summary>
    const float WatchStep = 0.5f;

    /// <summary>A move at the table is followed by a heart-beat after so many seconds, and by a warning if that has no answer by then.</summary>
    const float BeatAfterMove = 1,
        WarningAfterMove = 3;

    /// <summary>A gap of this many milliseconds between two checks means the machine was asleep.</summary>
    const int Asleep = 30_000;

    /// <summary>
    /// Unanswered beats at which a guest looks for his friend's game elsewhere, at which the player is warned, and at which the socket
    /// reconnects.
    /// </summary>
    const int Silent = 2,
        Warning = 4,
        Lost = 6;

    /// <summary>
    /// A guest is warned after so many milliseconds without an answer. His friend's computer may be off or have another address, and a warning
    /// after several beats would come late.
    /// </summary>
    const int LateForGuest = 5000;

    const string Reconnecting = "网络不佳，尝试重新连接";

    /// <summary>An answer within so many milliseconds tells the server's time well enough to set the clock by it.</summary>
    const int QuickAnswer = 500;

    /// <summary>The delays that are shown, in milliseconds. Above the step only its multiples are.</summary>
    const int ShortestDelay = 50,
        LongestDelay = 5000,
        DelayStep = 500;

    /// <summary>How long <see cref="SyncPing"/> waits, in seconds.</summary>
    const int PingTime = 1;

    /// <summary>The milliseconds that <see cref="SyncPing"/> gives for a server that does not answer.</summary>
    public const int NoPing = 999;

    readonly Dictionary<GameSocketType, List<long>> heartBeatSendArray = [];
    readonly Dictionary<GameSocketType, Routine> heartBeatTimer = [];
    long lastSendTime,
        tickDelay;
    Routine? tickTimerCor;

    public void SendHeartBeat(GameSocketType type)
    {
        Log.Debug($"SendHeartBeat {type}");
        if (type == GameSocketType.Game)
        {
            if (tickTimerCor == null && GetIsLogined(type))
                tickTimerCor = StartRoutine(OnTickTimerCor());
            lastSendTime = GameUtils.GetTimestamp();
        }
        StopBeat(type);
        AddSendAck(type, MahjongSocketCmd.sendAck(type));
        heartBeatTimer[type] = StartRoutine(OnHeartBeatTimer(type));
    }

    /// <summary>The server counts in real time, and closes a silent connection. On a busy machine the game's own time is slower.</summary>
    IEnumerator OnHeartBeatTimer(GameSocketType type)
    {
        for (var due = Stage.Clock.RealTime + BeatSeconds; Stage.Clock.RealTime < due; )
            yield return null;
        heartBeatTimer.Remove(type);
        SendHeartBeat(type);
    }

    /// <summary>
    /// Tells the player when the line does not answer after his move at the table. The server may answer the move itself only after those
    /// of others, but a heart-beat at once.
    /// </summary>
    public void WatchMove() =>
        InvokeLater(
            () =>
            {
                SendHeartBeat(GameSocketType.Game);
                var beat = lastSendTime;
                InvokeLater(
                    () =>
                    {
                        if (heartBeatSendArray.GetValueOrDefault(GameSocketType.Game)?.Contains(beat) == true)
                            GameUtils.NetToastTips("网络不佳，您的操作还没有得到回应");
                    },
                    WarningAfterMove - BeatAfterMove
                );
            },
            BeatAfterMove
        );

    public void AddSendAck(GameSocketType type, long time)
    {
        if (!heartBeatSendArray.TryGetValue(type, out var unanswered))
            heartBeatSendArray[type] = unanswered = [];
        if (time > 0)
            unanswered.Add(time);
        Log.Debug($"心跳 add  {type} {unanswered.Count}");
        if (unanswered.Count >= Silent)
            _ = Visits.Current.FollowHost();
        if (!GameUtils.GetHasNetwork() || unanswered.Count >= Warning)
            GameUtils.NetToastTips(Reconnecting);
        if (unanswered.Count >= Lost && App.GetSocketByType(type).IsConnected())
            App.GetSocketByType(type).Reconnect(true);
    }

    /// <summary>The server answers others. The game's connection would be given up only after <see cref="Lost"/> beats.</summary>
    public void RenewSilentLine()
    {
        if (App.Socket.IsConnected() && heartBeatSendArray.GetValueOrDefault(GameSocketType.Game)?.Count >= Silent)
            App.Socket.Reconnect(true);
    }

    void OnGateTick(object? body)
    {
        if (body is PbMessage { ResGateTick: { } answer })
            ResAck(GameSocketType.Game, answer.ReqClientTime);
    }

    void OnClubGateTick(object? body)
    {
        if (body is PbMessage { ResGroupGateTick: { } answer })
            ResAck(GameSocketType.Club, answer.ReqClientTime);
    }

    /// <summary>Acknowledges the beat sent at that time and all earlier ones.</summary>
    public void ResAck(GameSocketType type, long time)
    {
        if (!heartBeatSendArray.TryGetValue(type, out var unanswered))
            return;
        Log.Debug($"心跳 ResAck before {time} {unanswered.Count}");
        unanswered.RemoveAll(sent => sent <= time);
        Log.Debug($"心跳 ResAck after {unanswered.Count}");
        if (unanswered.Count == 0)
            GameUtils.HideNetToastTips();
        if (type != GameSocketType.Game)
            return;
        tickDelay = GameUtils.GetTimestamp() - lastSendTime;
        DisptchNetDelay();
    }

    /// <summary>Whether a heart-beat was answered at once.</summary>
    public static bool IsQuickAnswer(Res_Gate_Tick? answer) =>
        answer is { ReqClientTime: > 0 } && GameUtils.GetTimestamp() - answer.ReqClientTime is >= 0 and < QuickAnswer;

    public void ClearAckArray(GameSocketType type) => heartBeatSendArray.GetValueOrDefault(type)?.Clear();

    public void ClearConnectTimeout(GameSocketType type)
    {
        StopBeat(type);
        ClearAckArray(type);
    }

    void StopBeat(GameSocketType type)
    {
        if (heartBeatTimer.Remove(type, out var waiting))
            waiting.Stop();
    }

    // ---- the delay that the player sees ----

    /// <summary>While an answer is late, the shown delay grows.</summary>
    IEnumerator OnTickTimerCor()
    {
        var looked = GameUtils.GetTimestamp();
        while (true)
        {
            yield return GetWaitForSeconds(WatchStep);
            var slept = GameUtils.GetTimestamp() - looked > Asleep;
            looked = GameUtils.GetTimestamp();
            // After sleep the connection is probably dead, and the heart-beat would need a minute to notice.
            if (slept && App.Socket.IsConnected())
                App.Socket.Reconnect(true);
            if (lastSendTime == 0 || !hasLoginGame || !heartBeatSendArray.TryGetValue(GameSocketType.Game, out var unanswered))
                continue;
            if (unanswered.Count == 0 && App.Socket.IsConnected())
                continue;
            tickDelay = Math.Max(tickDelay, GameUtils.GetTimestamp() - lastSendTime);
            DisptchNetDelay();
            if (Visits.Current.IsGuest && unanswered is [var first, ..] && GameUtils.GetTimestamp() - first >= LateForGuest)
                GameUtils.NetToastTips(Reconnecting);
        }
    }

    /// <summary>Raises the delay, clamped to 50-5000 ms; above 500 ms it is rounded to a multiple of 500.</summary>
    public void DisptchNetDelay()
    {
        var delay = Math.Clamp(tickDelay, ShortestDelay, LongestDelay);
        if (delay > DelayStep)
            delay = (long)MathF.Floor(delay / (float)DelayStep + 0.5f) * DelayStep;
        App.MessageCenter.Dispatch(SocketMsg.SocketNetDelay, delay);
    }

    /// <summary>
    /// Milliseconds to an address and back, or 999 when it does not answer within a second. That second always passes, so that the result
    /// comes on the game's own thread.
    /// </summary>
    public async Task<int> SyncPing(string address)
    {
        if (address.Length == 0)
            return NoPing;
        var ping = new Ping();
        var asked = ping.SendPingAsync(address, PingTime * 1000);
        _ = asked.ContinueWith(_ => ping.Dispose(), TaskScheduler.Default);
        var second = new TaskCompletionSource();
        InvokeLater(second.SetResult, PingTime);
        await second.Task;
        var answered = asked is { IsCompletedSuccessfully: true, Result.Status: IPStatus.Success };
        var delay = answered ? (int)asked.Result.RoundtripTime : NoPing;
        Log.Debug($"尝试获取ping值: ip={address}, isDone={answered}, delay={delay}");
        return delay;
    }
}
