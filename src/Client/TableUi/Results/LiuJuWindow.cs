/*
 * Runs a round without a winner as a chain of timed steps: Open plays the first clip, the two
 * kinds of refund each get a step only if the round's data holds some, and LiuJuEnd then asks for
 * the results. Play links the steps by starting a clip and queueing the method that follows it.
 * They share data and info, which Open sets before it starts the chain.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// Shown when a coin round has no winner: payments for following the dealer and for kongs are refunded, then the result opens.
/// Closing the window early cancels the remaining steps.
/// </summary>
public sealed class LiuJuWindow : BaseResultWindow
{
    /// <summary>
    /// Each step played lasts this long, so the results are asked for after 2.5 seconds without
    /// refunds and after 7.5 with both kinds.
    /// </summary>
    const float StageTime = 2.5f,
        SideSeat = 400;

    public Figure spine = null!;

    /// <summary>What each seat gets back or returns, by <see cref="Direction"/>.</summary>
    public ArtNumber?[] fanhuan = new ArtNumber?[5];

    Push_Desk_RoundEndInfo? data;
    Bean_Desk_RoundItemInfo info = new();

    public override void Open(object?[] datas)
    {
        App.AudioManager.PlaySound(AudioPath.LiujuNew);
        base.Open(datas);
        ClearSequences();
        Args(datas).Require(0, out data);
        info = data?.BeanDeskRoundItemInfo ?? new();
        HideScores();
        Play("liuju", ShowGenZhuang);
    }

    void ShowGenZhuang()
    {
        // An empty step is passed over at once, without waiting another StageTime.
        if (info.DrawGameFollowDealerRestoreInfo.Count == 0)
        {
            CheckShowGangFen();
            return;
        }
        ShowScores(info.DrawGameFollowDealerRestoreInfo);
        Play("gengzhuang", CheckShowGangFen);
    }

    void CheckShowGangFen()
    {
        if (info.DrawGameKongRestoreInfo.Count == 0)
            LiuJuEnd();
        else
            ShowGangFen();
    }

    void ShowGangFen()
    {
        ShowScores(info.DrawGameKongRestoreInfo);
        Play("gangfenfanhuan", LiuJuEnd);
    }

    void LiuJuEnd()
    {
        // Without results there is nothing to open, so only the closing is asked for; this also
        // happens when Open got no round data.
        if (info.ResultList.Count == 0)
            AskResults(ResultConst.CloseLiuju);
        else
            AskResults(ResultConst.OpenResult, data);
    }

    void Play(string clip, Action next)
    {
        spine.Play(clip);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(StageTime).AppendCallback(next));
    }

    void HideScores()
    {
        foreach (var label in fanhuan)
            label?.Object.SetActive(false);
    }

    void ShowScores(IEnumerable<KeyValuePair<long, int>> scores)
    {
        HideScores();
        foreach (var (uid, score) in scores)
        {
            // A seat that has no label is skipped, and the other scores still show.
            var seat = Model?.GetPlayerRelativeDirection(uid) ?? Direction.Unknown;
            if (fanhuan[(int)seat] is not { } label)
                continue;
            label.SetFont(score < 0 ? "lose_score" : "win_score");
            label.SetText(App.StringUtils.Signed(score));
            label.Object.SetActive(true);
            // Only X is replaced, so each label keeps its own height and depth.
            label.Transform.LocalPosition = label.Transform.LocalPosition with
            {
                X = seat switch
                {
                    Direction.Right => SideSeat,
                    Direction.Left => -SideSeat,
                    _ => 0,
                },
            };
        }
    }
}
