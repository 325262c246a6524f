namespace Lumora.Client.Economy;

/// <summary>A prize that the player has won in some period. The fields are named as the server names them.</summary>
public sealed class CarnivalMyRewardRecordData
{
    /// <summary>The period.</summary>
    public int fid;
    public int uid;

    /// <summary>The id of its <see cref="CarnivalRewardConfig"/>.</summary>
    public int award_id;
    public int level;

    /// <summary>One of <see cref="MyRecordStatus"/>.</summary>
    public int status;

    /// <summary>The delivery details: "name|area|address".</summary>
    public string desc_info = "";
    public string mobile = "";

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
