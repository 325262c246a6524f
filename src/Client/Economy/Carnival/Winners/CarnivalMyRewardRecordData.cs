namespace Lumora.Client.Economy;

/// <summary><see cref="CarnivalAwardState"/> as the numbers in a <see cref="CarnivalMyRewardRecordData"/>.</summary>
public static class MyRecordStatus
{
    public const int NONE = (int)CarnivalAwardState.AWARD_STATUS_NONE,
        OPEN = (int)CarnivalAwardState.AWARD_STATUS_OPEN,
        CHECK = (int)CarnivalAwardState.AWARD_STATUS_CHECK,
        READY = (int)CarnivalAwardState.AWARD_STATUS_READY,
        GOT = (int)CarnivalAwardState.AWARD_STATUS_GOT,
        EXPIRE = (int)CarnivalAwardState.AWARD_STATUS_EXPIRE;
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
