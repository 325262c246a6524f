namespace Lumora.Client.Table;

/// <summary>A record of one advised discard.</summary>
[CalledByPatches]
public sealed class BestChooseCard
{
    public BestChoose type;
    public int cid,
        sid,
        num;
    public ITingCard? card;

    /// <summary>Resets the choice; the tile reference stays.</summary>
    public void Clear() => (type, cid, sid, num) = (BestChoose.NORMAL, 0, 0, 0);
}
