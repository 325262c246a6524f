namespace Lumora.Client.Economy;

/// <summary>The reliefs of the day: how many the server grants, how large they are, and what the player has had.</summary>
public sealed class ReliefData
{
    public long freeCount,
        freeTotalCount,
        freeAwardNum,
        videoCount,
        videoTotalCount,
        videoAwardNum;
    public long freeBeanCount,
        freeBeanTotalCount,
        freeBeanNum,
        videoBeanCount,
        videoBeanTotalCount,
        videoBeanNum;

    public static ReliefData Read(JsonNode? answer)
    {
        var data = answer.Object("data");
        var limits = data.Object("reliefInfo");
        return new()
        {
            freeCount = Of(data, "freeCount"),
            videoCount = Of(data, "videoCount"),
            freeBeanCount = Of(data, "freeBeanCount"),
            videoBeanCount = Of(data, "videoBeanCount"),
            freeTotalCount = Of(limits, "freeCount"),
            freeAwardNum = Of(limits, "freeAwardNum"),
            videoTotalCount = Of(limits, "videoCount"),
            videoAwardNum = Of(limits, "videoAwardNum"),
            freeBeanTotalCount = Of(limits, "freeBeanCount"),
            freeBeanNum = Of(limits, "freeBeanNum"),
            videoBeanTotalCount = Of(limits, "videoBeanCount"),
            videoBeanNum = Of(limits, "videoBeanNum"),
        };

        static long Of(JsonObject? node, string key) => Math.Max(0, node.Long(key));
    }

    /// <summary>What is left today in coins or beans: without any condition, and for a video.</summary>
    public (long Free, long Video) Left(bool beans) =>
        beans
            ? (freeBeanTotalCount - freeBeanCount, videoBeanTotalCount - videoBeanCount)
            : (freeTotalCount - freeCount, videoTotalCount - videoCount);

    public long Amount(bool beans, bool video) =>
        beans
            ? video
                ? videoBeanNum
                : freeBeanNum
            : video
                ? videoAwardNum
                : freeAwardNum;

    /// <summary>One more is used.</summary>
    public void Use(bool beans, bool video)
    {
        if (beans && video)
            videoBeanCount++;
        else if (beans)
            freeBeanCount++;
        else if (video)
            videoCount++;
        else
            freeCount++;
    }
}
