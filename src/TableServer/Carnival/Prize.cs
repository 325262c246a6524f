using System.Text.Json.Nodes;

namespace Lumora.TableServer.Carnival;

enum PrizeStatus
{
    Drawn = 1,
    Checked = 2,
    Claimed = 4,
    Expired = 5,
}

/// <summary>One prize of a draw and who has won it.</summary>
sealed class Prize
{
    public long Uid;
    public int Fid,
        Award,
        Level;
    public PrizeStatus Status = PrizeStatus.Drawn;
    public string Mobile = "",
        Details = "";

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
        (record["fid"], record["op_uid"], record["mobile"], record["desc_info"]) = (Fid, Uid, Mobile, Details);
        return record;
    }
}
