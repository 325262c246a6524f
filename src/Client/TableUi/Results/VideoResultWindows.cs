using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The older result windows: a rewarded video pays a loss back or doubles a win, as often as the server allows.</summary>
public abstract class VideoResultWindow : BaseGoldResultWindow
{
    bool reqAward;

    /// <summary>Nobody can be paid back after a round without a winner.</summary>
    protected virtual bool MayOffer => round.EndType != EndType.WallEmpty;

    protected override void DrawOffer()
    {
        var left = App.ControllerManager.GetController<ResultController>(ControllerConst.Result)?.GetLeftTimes(myMoney) ?? 0;
        shareGroup.SetActive(left >= 1 && myMoney != 0 && MayOffer);
        btnShareIcon.Sprite = "icon/video";
        btnShareTxt.Value = $"{(myMoney < 0 ? "返还金币" : "双倍赢金币")} ({left})";
    }

    void OnShare()
    {
        HideShareDouble();
        reqAward = false;
        if (Model?.roundInfo is not { } info)
            return;
        var lost = myMoney <= 0;
        Statistic.AppGuideResultClick(lost ? "1" : "2");
        if (!App.AdManager.GetHasVideo())
            Ask();
        else
            App.AdManager.ShowRewardVideo(
                () =>
                {
                    if (reqAward)
                        return;
                    reqAward = true;
                    Statistic.VideoClick("2", lost ? "4" : "3", "2");
                    Ask();
                },
                () => Statistic.VideoClick("2", lost ? "4" : "3", "1")
            );

        void Ask()
        {
            if (lost)
                MahjongSocketCmd.ReqSystemPaid(info.BattleId, info.RoundId);
            else
                MahjongSocketCmd.ReqShareDouble(info.BattleId, info.RoundId);
        }
    }
}

public sealed class ResultWindow : VideoResultWindow;

/// <summary>Of the game for two.</summary>
public sealed class Result2PlayerWindow : VideoResultWindow;

/// <summary>Of the Sichuan family, where players win though the wall runs out.</summary>
public sealed class ScmjResultWindow : VideoResultWindow
{
    protected override bool MayOffer => true;
}
