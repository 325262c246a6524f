namespace Lumora.Client.Economy;

/// <summary>The reliefs of the day: how many the server grants, how large they are, and what the player has had.</summary>
public sealed class ReliefData
{
    // In coins: claimed today, allowed a day, and the amount of one.
    public long freeCount,
        freeTotalCount,
        freeAwardNum,
        videoCount,
        videoTotalCount,
        videoAwardNum;

    // The same in beans.
    public long freeBeanCount,
        freeBeanTotalCount,
        freeBeanNum,
        videoBeanCount,
        videoBeanTotalCount,
        videoBeanNum;

    // The free packs that bring a broke player back into his round.
    public long freeLifeCount,
        freeLifeTotalCount,
        freeLifeCoin,
        freeLifeBean;

    [CalledByPatches]
    public long freeAwardType,
        videoAwardType;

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
            freeLifeCount = Of(data, "freeLifeCount"),
            freeLifeTotalCount = Of(limits, "freeLifeCount"),
            freeLifeCoin = Of(limits, "freeLifeCoin"),
            freeLifeBean = Of(limits, "freeLifeBean"),
            freeAwardType = Of(limits, "freeAwardType"),
            videoAwardType = Of(limits, "videoAwardType"),
        };

        static long Of(JsonObject? node, string key) => Math.Max(0, node.Long(key));
    }

    /// <summary>A noble's free claims a day beyond those of every player.</summary>
    static int NobleClaims => NobleModel.Current.GetPrivilegeMultibleByLevel(NoblePrivilegeID.救济金次数);

    /// <summary>What is left today in coins or beans: without any condition, and for a video.</summary>
    public (long Free, long Video) Left(bool beans) =>
        beans
            ? (freeBeanTotalCount + NobleClaims - freeBeanCount, videoBeanTotalCount - videoBeanCount)
            : (freeTotalCount + NobleClaims - freeCount, videoTotalCount - videoCount);

    public long Amount(bool beans, bool video) =>
        (beans, video) switch
        {
            (true, true) => videoBeanNum,
            (true, false) => freeBeanNum,
            (false, true) => videoAwardNum,
            (false, false) => freeAwardNum,
        };

    /// <summary>Counts one more claim, up to the day's total.</summary>
    public void Use(bool beans, bool video)
    {
        if (beans && video)
            videoBeanCount = Math.Min(videoBeanCount + 1, videoBeanTotalCount);
        else if (beans)
            freeBeanCount = Math.Min(freeBeanCount + 1, freeBeanTotalCount + NobleClaims);
        else if (video)
            videoCount = Math.Min(videoCount + 1, videoTotalCount);
        else
            freeCount = Math.Min(freeCount + 1, freeTotalCount + NobleClaims);
    }
}
