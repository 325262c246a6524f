namespace Lumora.Client.Table;

/// <summary>One line of the score flow: who paid whom for what.</summary>
/// <param name="type">0 for a line of the table, 1 for one of a stored round, whose labels are wider.</param>
public sealed class LiuShuiData(int type)
{
    public string title = "",
        beishu = "",
        fangwei = "";
    public float money;
    public long money64;

    /// <summary>1 when <see cref="money64"/> counts, in beans; else <see cref="money"/>.</summary>
    public int payType;
    public bool IsInBeans => payType == 1;

    /// <summary>The whole coins or beans. <see cref="money"/> cannot hold large ones exactly.</summary>
    public long Amount => IsInBeans || money64 != 0 ? money64 : (long)MathF.Round(money);

    public int type = type;

    /// <summary>The tile that it was for; 0 for none.</summary>
    public int cid;

    /// <summary>Who went broke by it, or was capped.</summary>
    public List<string> labels = [];

    [CalledByPatches]
    public int iconType;

    [CalledByPatches]
    public List<long> breakUsers = [];

    [CalledByPatches]
    public bool winMax;
}
