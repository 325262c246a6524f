namespace Lumora.Client.Economy;

/// <summary>The states of an own prize; the numbers are those of <see cref="CarnivalAwardState"/>.</summary>
public static class MyRecordStatus
{
    public const int NONE = 0,
        OPEN = 1,
        CHECK = 2,
        READY = 3,
        GOT = 4,
        EXPIRE = 5;
}

/// <summary>A prize that the player has won in some period.</summary>
public sealed class CarnivalMyRewardRecordData
{
    public int fid,
        uid,
        award_id,
        level,
        status;
    public string desc_info = "",
        mobile = "";

    public static CarnivalMyRewardRecordData Read(JsonNode record) =>
        new()
        {
            fid = record.Int("fid"),
            uid = record.Int("uid"),
            award_id = record.Int("award_id"),
            level = record.Int("level"),
            status = record.Int("status"),
            desc_info = record.Text("desc_info"),
            mobile = record.Text("mobile"),
        };
}
