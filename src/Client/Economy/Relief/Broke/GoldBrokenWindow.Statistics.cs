namespace Lumora.Client.Economy;

/// <summary>
/// What analytics are told of the offer that the player has chosen. The values outlive the window: a payment reports <see cref="valu3"/>
/// when <see cref="valu2"/> is "4". The game itself only marks a free relief, by "1"; patches know and fill the others.
/// </summary>
public sealed partial class GoldBrokenWindow
{
    [CalledByPatches]
    public static string valu1
    {
        get => Values.First;
        set => Values.First = value;
    }

    public static string valu2
    {
        get => Values.Second;
        set => Values.Second = value;
    }

    [CalledByPatches]
    public static string valu3
    {
        get => Values.Third;
        set => Values.Third = value;
    }

    [CalledByPatches]
    public static string valu4
    {
        get => Values.Fourth;
        set => Values.Fourth = value;
    }

    static ReportedValues Values => Stage.Current.Single<ReportedValues>();

    public static void ClearStatisticValues() => valu1 = valu2 = valu3 = valu4 = "";

    /// <summary>The one-letter key of a word on the cards; empty for any other word.</summary>
    [CalledByPatches]
    public static string GetKey(string value) =>
        value switch
        {
            "金币" => "a",
            "充值" => "b",
            "金豆" => "c",
            "兑换" => "d",
            "救济金" => "e",
            "翠岭币" => "f",
            "钻石" => "g",
            "看视频领" => "h",
            _ => "",
        };

    sealed class ReportedValues
    {
        public string First = "",
            Second = "",
            Third = "",
            Fourth = "";
    }
}
