namespace Lumora.Client.TableUi;

/// <summary>The final result of a Sichuan friend match, which has no horses.</summary>
public sealed class ScmjFinalResultWindow : BaseFriendFinalResultWindow
{
    protected override int CloseFunction => ScmjResultConst.CloseFinalResult;

    protected override (string Label, string Count)[] Tally(Bean_Desk_FinalItemInfo entry) =>
        [
            ("自    摸", entry.TumoCount + "次"),
            ("吃    胡", entry.RonCount + "次"),
            ("抢杠胡", entry.RobKongCount + "次"),
            ("点    炮", entry.FireCount + "次"),
        ];
}
