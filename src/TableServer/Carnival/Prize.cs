using System.Text.Json.Nodes;

namespace Lumora.TableServer.Carnival;

/// <summary>One prize of a draw and who has won it.</summary>
sealed class Prize
{
    public long Uid;

    /// <summary>The period.</summary>
    public int Fid;

    /// <summary>The kind of prize, by its id in festival_award_config.json.</summary>
    public int Award;

    /// <summary>From 1, the best.</summary>
    public int Level;
    public PrizeStatus Status = PrizeStatus.Drawn;
    public string Mobile = "";

    /// <summary>Where to send it: "name|area|address".</summary>
    public string Details = "";

    public bool IsBig() => Level <= 3;

    public PrizeStatus StatusIn(Period current) => Fid < current.Fid && Status != PrizeStatus.Claimed ? PrizeStatus.Expired : Status;

    /// <summary>What any player may see: never the phone number or the address.</summary>
    public JsonObject ForAnybody(Period current) =>
        new()
        {
            ["uid"] = Uid,
            ["award_id"] = Award,
            ["level"] = Level,
            ["status"] = (int)StatusIn(current),
        };

    public JsonObject ForWinner(Period current)
    {
        var record = ForAnybody(current);
        record["fid"] = Fid;
        record["op_uid"] = Uid;
        record["mobile"] = Mobile;
        record["desc_info"] = Details;
        return record;
    }
}
