namespace Lumora.Client.Economy;

/// <summary>The analytics values of the offer that led to a purchase; they outlive the window.</summary>
public sealed partial class GoldBrokenWindow
{
    public static ref string valu1 => ref Reported.Values[0];
    public static ref string valu2 => ref Reported.Values[1];
    public static ref string valu3 => ref Reported.Values[2];
    public static ref string valu4 => ref Reported.Values[3];

    static ReportedValues Reported => Stage.Current.Single<ReportedValues>();

    public static void ClearStatisticValues() => Array.Fill(Reported.Values, "");

    sealed class ReportedValues
    {
        public readonly string[] Values = ["", "", "", ""];
    }
}
