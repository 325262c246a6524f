using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// Animates the settlement of a Sichuan round: refunds, hands that were not ready, hands of three suits. Each is shown for a second
/// at the paying seats and for another second as totals; then the result opens.
/// </summary>
public sealed class ScmjRoundChaJiaoWindow : BaseResultWindow
{
    const float StepTime = 1,
        FadeTime = 0.2f;

    /// <summary>No <see cref="CoinUpdateState"/>: the amount is shown without a note.</summary>
    const int NoState = -1;

    /// <summary>The steps in their order, each with its flag.</summary>
    static readonly (SettlementLine Line, string Skin)[] steps =
    [
        (SettlementLine.Refund, "tuishui"),
        (SettlementLine.NotReady, "weitingpai"),
        (SettlementLine.ThreeSuits, "chahuazhu"),
    ];

    public Figure?[] Spines = new Figure?[5];
    public Figure GameEnd = null!;

    Push_Desk_RoundEndInfo? data;

    /// <summary>The match has more rounds than one: what opens is the result of a round, not that of a coin match.</summary>
    bool isFriendRoom;
    int curStep;

    /// <summary>True until the result has been asked for.</summary>
    bool needShowBtn;

    IReadOnlyList<Bean_Desk_SCMJ_ResultItemInfo> Results => data?.BeanDeskSCMJRoundItemInfo?.ResultList ?? [];

    public override void Open(object?[] datas)
    {
        Log.Trace("ScmjRoundChaJiaoWindow open");
        base.Open(datas);
        App.WindowManager.Close(WindowConst.RoleInfoWindow);
        ClearSequences();
        Args(datas).Require(0, out data);
        isFriendRoom = Args(datas).Optional(1, false);
        curStep = 0;
        needShowBtn = true;
        Reset();
        ShowPlayerInfo();
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        if (needShowBtn && IsFriendRoom && data != null)
            ShowTableButton(data);
    }

    void Reset()
    {
        foreach (var flag in Spines)
            flag?.Object.SetActive(false);
        GameEnd.Object.SetActive(false);
    }

    /// <summary>Nothing of a step is left when the next one begins.</summary>
    void FadeAwayFlags()
    {
        foreach (var flag in Spines.Append(GameEnd).OfType<Figure>().Where(flag => flag.Object.ActiveSelf))
            AddSequence(
                Stage
                    .Tweens.Play(Tween.Fade(flag, 0, FadeTime))
                    .Set(() =>
                    {
                        flag.Object.SetActive(false);
                        flag.Alpha = 1;
                    })
            );
    }

    bool HasChaJiao(SettlementLine line) => Results.Any(result => result.ResultPointInfo.Any(point => point.WinType == (int)line));

    void ShowPlayerInfo()
    {
        while (curStep < steps.Length && !HasChaJiao(steps[curStep].Line))
            curStep++;
        if (curStep < steps.Length)
        {
            var sums = ShowFlags(steps[curStep++]);
            Later(() =>
            {
                foreach (var (seat, sum) in sums)
                    if (sum != 0)
                        View?.PlayTipScore(seat, sum, state: NoState);
                Later(ShowPlayerInfo);
            });
            return;
        }
        GameEnd.Object.SetActive(true);
        GameEnd.Play("duijujieshu");
        Later(() =>
        {
            needShowBtn = false;
            AskResults(isFriendRoom ? ScmjResultConst.OpenRoundResult : ScmjResultConst.OpenResult, data);
        });
    }

    Dictionary<Direction, long> ShowFlags((SettlementLine Line, string Skin) step)
    {
        var sums = new Dictionary<Direction, long>();
        foreach (var result in Results)
        {
            var seat = Model?.GetPlayerRelativeDirection(result.Uid) ?? Direction.Unknown;
            if (seat == Direction.Unknown)
                continue;
            var points = result
                .ResultPointInfo.Where(point => point.WinType == (int)step.Line)
                .Select(point => point.Score64 != 0 ? point.Score64 : point.Score)
                .ToArray();
            sums[seat] = points.Sum();
            if (!points.Any(score => score < 0) || Spines[(int)seat] is not { } flag)
                continue;
            flag.Object.SetActive(true);
            flag.Skin = step.Skin;
            flag.Play(seat is Direction.Right or Direction.Top ? "piaozi01-you" : "piaozi01-zuo");
        }
        return sums;
    }

    void Later(Action next) =>
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(StepTime - FadeTime)
                .AppendCallback(FadeAwayFlags)
                .AppendInterval(FadeTime)
                .AppendCallback(next)
        );
}
