namespace Lumora.Client.Economy;

/// <summary>Polls the server for marquee messages and keeps them until they are played or too old.</summary>
public sealed class RunMsgManager : Singleton<RunMsgManager>
{
    /// <summary>A message of this age is not played any more.</summary>
    const int MostSeconds = 300;

    /// <summary>Seconds between two polls.</summary>
    public float clientGetTime = 20;

    readonly List<BroadVO> msgs = [];
    Sequence? delaySeq;

    public RunMsgManager()
    {
        App.MessageCenter.AddListener(HttpMsg.HTTP_RUN_MSG_GET, OnGetRunMsg);
        App.MessageCenter.AddListener(SocketMsg.SocketHttpMarquee, OnGetRunMsg);
    }

    static bool IsMuted => GameUtils.GetHomeType() is HomeType.FriendGame or HomeType.REPLAY;

    public void CheckNewMsg()
    {
        delaySeq?.Kill();
        if (IsMuted)
            return;
        // A failed poll must not show the lost-connection message.
        if (App.ConnManager.GetIsLogined(GameSocketType.Game))
            MahjongSocketCmd.RequestRunMsg();
        delaySeq = Stage.Current.Tweens.Sequence().AppendInterval(clientGetTime).AppendCallback(CheckNewMsg);
    }

    public void OnGetRunMsg(object? body)
    {
        var answer = Json.Parse(body);
        if (answer.Int("code", -1) != 0)
            return;
        msgs.AddRange(
            answer
                .Get("data")
                .Items("message")
                .Where(message => message.Has("info"))
                .Select(Read)
                .OrderByDescending(broad => broad.priority)
        );

        static BroadVO Read(JsonNode message) =>
            new()
            {
                content = message.Text("info"),
                playNum = 1,
                // The player's own news goes first.
                priority = message.Text("uid") != "" && message.Long("uid") == GameContext.Uid ? 1 : 0,
                lastTime = Math.Max(0, message.Long("stime")),
            };
    }

    /// <summary>Takes the next message off the list; null when none may play.</summary>
    public BroadVO? GetMsg()
    {
        if (IsMuted)
            return null;
        msgs.RemoveAll(static message => GameUtils.GetTimestamp() / 1000 - message.lastTime >= MostSeconds);
        if (msgs is not [var first, ..])
            return null;
        msgs.RemoveAt(0);
        return first;
    }
}
