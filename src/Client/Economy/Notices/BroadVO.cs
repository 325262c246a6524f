namespace Lumora.Client.Economy;

/// <summary>One text for the marquee strip: configured, fetched or pushed.</summary>
public sealed class BroadVO
{
    public int id,
        priority;
    public string type = "",
        content = "",
        scene = "";

    /// <summary>Minutes between two plays of a configured text.</summary>
    public int time;

    /// <summary>Passes across the strip; 0 counts as one.</summary>
    public int playNum;

    /// <summary>The period of a configured text, in Unix seconds.</summary>
    public long startTime,
        endTime;

    /// <summary>Unix seconds: when a configured text played last, or when a fetched one was written.</summary>
    public long lastTime;

    public bool IsMatchScene(SceneConst current) =>
        (scene, current)
            is
                (BroadVOSceneName.Unlimited, _)
                or
                (BroadVOSceneName.Game, SceneConst.Game)
                or
                (BroadVOSceneName.Hall, SceneConst.Hall);
}
