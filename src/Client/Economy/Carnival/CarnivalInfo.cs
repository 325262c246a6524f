namespace Lumora.Client.Economy;

/// <summary>One period of the weekly lottery. All times are Unix milliseconds.</summary>
public sealed class CarnivalInfo
{
    static readonly string[] timeKeys = ["time_start", "time_end", "live_start", "live_end", "draw_start", "draw_end"];

    /// <summary>The period's number, from 1.</summary>
    public int fid;
    public long timeStart,
        timeEnd;

    /// <summary>When the draw is held, and winners can enter their codes.</summary>
    public long drawStart,
        drawEnd;

    /// <summary>When the draw is broadcast.</summary>
    [CalledByPatches]
    public long liveStart,
        liveEnd;

    [CalledByPatches]
    public long hideRankSec;

    /// <summary>Seconds between two polls for the end of the draw; below 1 there are none.</summary>
    public int clientRefreshHz;

    /// <summary>The draw has been held, and the player who took part has not looked for his prize yet.</summary>
    public bool hasNews;

    /// <summary>The customer service contact.</summary>
    public string kefu = "";

    /// <summary>The prize levels, and the prizes that they name.</summary>
    public List<CarnivalRewardInfo> reward = [];
    public List<CarnivalRewardConfig> rewardConfig = [];

    /// <summary>Null when one of the six times is missing or is no whole number.</summary>
    public static CarnivalInfo? Read(JsonNode? data)
    {
        var cfg = data.Get("cfg");
        if (!timeKeys.All(key => long.TryParse(cfg.Text(key), out _)))
            return null;
        var items = data.Items("award_items").Select(CarnivalRewardConfig.Read).ToList();
        return new()
        {
            fid = cfg.Int("fid"),
            timeStart = cfg.Long("time_start") * 1000,
            timeEnd = cfg.Long("time_end") * 1000,
            liveStart = cfg.Long("live_start") * 1000,
            liveEnd = cfg.Long("live_end") * 1000,
            drawStart = cfg.Long("draw_start") * 1000,
            drawEnd = cfg.Long("draw_end") * 1000,
            clientRefreshHz = cfg.Int("client_refresh_hz"),
            hideRankSec = cfg.Long("hide_rank_sec") * 1000,
            kefu = cfg.Text("kefu"),
            hasNews = data.Bool("has_news"),
            rewardConfig = items,
            reward = [.. cfg.Items("award_config").Select(level => CarnivalRewardInfo.Read(level, items))],
        };
    }
}
