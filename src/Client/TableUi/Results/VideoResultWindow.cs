using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The older result windows: a rewarded video pays a loss back or doubles a win, as often as the server allows.</summary>
public abstract partial class VideoResultWindow : BaseGoldResultWindow
{
    /// <summary>The type of a bonus that takes the place of the usual offer.</summary>
    const int GodOfWealth = 1;

    public Button btnShare = null!;
    public Image btnShareIcon = null!,
        btnShareTxt = null!;
    public Text labShareCounterTxt = null!;
    public SceneObject BaoyingGrp = null!,
        btnTip = null!;

    /// <summary>The video's end can be told more than once; the reward is asked for once.</summary>
    bool reqAward;

    /// <summary>The sure-win room: the house pays every loss, so there is nothing to offer.</summary>
    protected abstract bool isBaoying { get; }

    /// <summary>A round without a winner has no refund offer.</summary>
    protected virtual bool MayOffer => round.EndType != EndType.WallEmpty;

    protected virtual bool ReportsOfferClick => true;

    protected override bool UsesNewQuickStart => false;

    bool isLose => myMoney <= 0;

    protected override void ShowOwn(CoinShare own)
    {
        base.ShowOwn(own);
        tip.SetActive(false);
        btnTip.SetActive(own.WinOverHoldCoin);
        BaoyingGrp.SetActive(IsSpared(own) || isBaoying && myMoney < 0);
    }

    void OnShowTip()
    {
        tip.SetActive(!tip.ActiveSelf);
        rows[0].ShowBonus(tip.ActiveSelf ? 0 : round.Own!.extraCoin);
    }

    protected override void DrawVideoBtn()
    {
        OnHideShare();
        if (isBaoying || data.IsPaid || App.ControllerManager.GetController<ResultController>(ControllerConst.Result) is not { } results)
            return;
        CaiShenJiangLinMgr.Instance.SetInfo(results.GetRewardInfo());
        var rewardInfo = CaiShenJiangLinMgr.Instance.GetInfo();
        var bonus = rewardInfo.type == GodOfWealth && !App.HyManager.GetIsHy();
        var left = results.GetLeftTimes(myMoney);
        // A bonus that has a second multiple is not offered here.
        if (left < 1 || !MayOffer || (bonus ? rewardInfo.gold < 1 || rewardInfo.multi2 > 0 : myMoney == 0))
            return;
        if (bonus)
            Statistic.VideoOfferShown(isLose);
        btnShare.Sprite = isLose ? "dx_lvanniu" : "dx_jvanniu";
        btnShareIcon.Sprite = isLose ? "video_green" : "video_orange";
        btnShareTxt.Sprite =
            bonus ? BonusWords(isLose, rewardInfo.multi)
            : isLose ? "middle_img_01"
            : "middle_img_02";
        btnShareTxt.SetNativeSize();
        labShareCounterTxt.Value = left.ToString();
        shareGroup.SetActive(true);
    }

    static string BonusWords(bool lost, int multi) =>
        (lost, multi) switch
        {
            (true, 2) => "wz_fhlb",
            (true, 3) => "wz_fhsb",
            (true, 6) => "js_fhlb",
            (true, _) => "wz_qbfh",
            (_, 1) => "wz_zlyb",
            (_, 2) => "wz_zllb",
            (_, 3) => "wz_zlsb",
            (_, 6) => "js_zllb",
            _ => "wz_sjlq",
        };

    void OnShare()
    {
        OnHideShare();
        reqAward = false;
        if (Model?.roundInfo is not { } info)
            return;
        // The next round may have begun by the time the video ends.
        var lost = isLose;
        var battle = info.BattleId;
        var number = info.RoundId;
        var offer = lost ? Statistic.VideoOffer.RoundLost : Statistic.VideoOffer.RoundWon;
        if (ReportsOfferClick)
            Statistic.VideoOfferTaken(lost);
        if (!App.AdManager.GetHasVideo() || App.HyManager.GetIsHy())
            Ask();
        else
            App.AdManager.ShowRewardVideo(OnWatched, () => Statistic.VideoBrokenOff(offer));

        void OnWatched()
        {
            if (reqAward)
                return;
            reqAward = true;
            Statistic.VideoWatched(offer);
            Ask();
        }

        void Ask()
        {
            if (lost)
                MahjongSocketCmd.ReqSystemPaid(battle, number);
            else
                MahjongSocketCmd.ReqShareDouble(battle, number);
        }
    }
}
