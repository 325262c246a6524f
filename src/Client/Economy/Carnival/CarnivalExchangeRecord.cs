namespace Lumora.Client.Economy;

/// <summary>The prize that the player's code has won.</summary>
public sealed class CarnivalExchangeRecord
{
    /// <summary>The period.</summary>
    public int fid;

    /// <summary>The prize's id.</summary>
    public int awardId;
    public int level;

    /// <summary>The winner, and the player who has entered the code.</summary>
    public long uid,
        opUid;
    public CarnivalAwardState status;

    /// <summary>The phone number given for the prize.</summary>
    public string mobile = "";

    /// <summary>The delivery details: "name|area|address".</summary>
    public string descInfo = "";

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
