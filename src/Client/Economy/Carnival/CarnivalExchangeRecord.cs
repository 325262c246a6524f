namespace Lumora.Client.Economy;

public enum CarnivalAwardState
{
    AWARD_STATUS_NONE,
    AWARD_STATUS_OPEN,
    AWARD_STATUS_CHECK,
    AWARD_STATUS_READY,
    AWARD_STATUS_GOT,
    AWARD_STATUS_EXPIRE,
}

/// <summary>The prize that the player's code has won.</summary>
public sealed class CarnivalExchangeRecord
{
    public int fid,
        awardId,
        level;
    public long uid,
        opUid;
    public CarnivalAwardState status;
    public string mobile = "";

    /// <summary>The delivery details: "name|area|address".</summary>
    public string descInfo = "";

    /// <summary>The player who asked with the code is the one who won.</summary>
    public bool IsOwn => opUid == uid;
    public bool IsClaimable => status is CarnivalAwardState.AWARD_STATUS_CHECK or CarnivalAwardState.AWARD_STATUS_READY;
    public bool IsClaimed => status == CarnivalAwardState.AWARD_STATUS_GOT;

    public static CarnivalExchangeRecord Read(JsonNode record) =>
        new()
        {
            fid = record.Int("fid"),
            uid = record.Long("uid"),
            status = (CarnivalAwardState)record.Int("status"),
            opUid = record.Long("op_uid"),
            mobile = record.Text("mobile"),
            awardId = record.Int("award_id"),
            descInfo = record.Text("desc_info"),
            level = record.Int("level"),
        };
}
