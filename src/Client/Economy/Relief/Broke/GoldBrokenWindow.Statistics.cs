namespace Lumora.Client.Economy;

/// <summary>The analytics values of the offer that led to a purchase; they outlive the window.</summary>
public sealed partial class GoldBrokenWindow
{
    [CalledByPatches]
    public static ref string valu1 => ref Reported.Values[0];
    public static ref string valu2 => ref Reported.Values[1];
    public static ref string valu3 => ref Reported.Values[2];

    [CalledByPatches]
    public static ref string valu4 => ref Reported.Values[3];

    static ReportedValues Reported => Stage.Current.Single<ReportedValues>();

    public static void ClearStatisticValues() => Array.Fill(Reported.Values, "");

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
        public readonly string[] Values = ["", "", "", ""];
    }
}
