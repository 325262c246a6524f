namespace Lumora.Client.Table;

/// <summary>One line of the score flow: who paid whom for what. <paramref name="type"/> is 0 for lines of the table, 1 for those of a record.</summary>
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

    public int type = type,
        iconType;

    /// <summary>The tile that it was for; 0 for none.</summary>
    public int cid;
    public List<string> labels = [];
    public List<long> breakUsers = [];
    public bool winMax;
}
