namespace Lumora.Client.Economy;

/// <summary>
/// The god-of-wealth bonus as a window of its own, which patches can open; the game itself offers the bonus in the result windows.
/// Arguments: the round's result, one that is unused, and 1 for a part of a loss back or 0 for the winnings again.
/// </summary>
public sealed class CaiShenJiangLinWindow : BaseWindow
{
    /// <summary>The argument that offers a part of a loss back.</summary>
    const int SystemPaid = 1;

    // The claim button's faces: after a video or at once, for the winnings again or for a part of a loss back.
    const string VideoForMore = "wealthcomming_btn_01_01",
        VideoForRefund = "wealthcomming_btn_01_02",
        ClaimMore = "wealthcomming_btn_01_15",
        ClaimRefund = "wealthcomming_btn_01_16";

    // The words that name the bonus.
    const string Again = "wealthcomming_word_01_01",
        Back = "wealthcomming_word_01_02",
        RandomBonus = "wealthcomming_word_01_03",
        Once = "wealthcomming_word_01_04",
        ThreeTimes = "wealthcomming_word_01_05",
        Twice = "wealthcomming_word_01_06",
        Surprise = "wealthcomming_word_01_07",
        Everything = "wealthcomming_word_01_08",
        SixTimes = "wealthcomming_word_01_09";

    public Image lab1 = null!,
        lab2 = null!,
        rewardBtn = null!,
        heap = null!;
    public Text labCoin = null!;
    public SceneObject Gou = null!,
        btnEffect0 = null!,
        btnEffect1 = null!;
    public Transform group = null!;

    SceneObject? groupEffect;

    /// <summary>The round's result.</summary>
    long money;
    int multi,
        shareType;

    /// <summary>The claim has been sent; a video may report its end twice.</summary>
    bool reqAward;

    bool IsRefund => shareType == SystemPaid;
    static bool SkipsVideo => App.HyManager.GetIsHy() || !App.AdManager.GetHasVideo();

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        var info = CaiShenJiangLinMgr.Instance.GetInfo();
        money = Args(datas).Optional(0, 0L);
        shareType = Args(datas).Optional(2, 0);
        multi = info.multi;
        Gou.SetActive(false);
        if (SkipsVideo)
            rewardBtn.Sprite = IsRefund ? ClaimRefund : ClaimMore;
        else
            rewardBtn.Sprite = IsRefund ? VideoForRefund : VideoForMore;
        Statistic.GodOfWealthShown(IsRefund);
        (lab1.Sprite, lab2.Sprite) = Caption();
        lab1.SetNativeSize();
        lab2.SetNativeSize();
        labCoin.Value = App.StringUtils.ConvertToChineseUnit(info.gold);
        heap.Sprite = MoneyPicture.OfCoins(info.gold);
        btnEffect0.SetActive(shareType == 0);
        btnEffect1.SetActive(shareType != 0);
        groupEffect ??= Templates.Instantiate("effects/xiaochenxgucaitiao", group);
    }

    /// <summary>The number of the offer's wording, from the round's result and the multiplier.</summary>
    [CalledByPatches]
    public int GetShowType() =>
        multi switch
        {
            1 => money > 0 ? 5 : 0,
            2 => money > 0 ? 4 : 1,
            3 => money > 0 ? 3 : 2,
            6 => money > 0 ? 7 : 8,
            _ => money > 0 ? 6 : 0,
        };

    (string First, string Second) Caption()
    {
        var times = multi switch
        {
            1 => Once,
            2 => Twice,
            3 => ThreeTimes,
            6 => SixTimes,
            _ => RandomBonus,
        };
        if (money > 0)
            return (times == RandomBonus ? Surprise : Again, times);
        return times == Once ? (Everything, Back) : (Back, times);
    }

    /// <summary>The box "do not show again". Removing the tick keeps the stored time.</summary>
    public void OnKuang()
    {
        Gou.SetActive(!Gou.ActiveSelf);
        if (Gou.ActiveSelf)
            GameUtils.SetLocalStorage(CaiShenJiangLinMgr.NotPopKey, $"{PlayerInfoMgr.ServerSeconds}");
    }

    public void OnFastReward()
    {
        reqAward = false;
        TableNow.AskResults(ResultConst.HideShareDouble);
        var round = TableNow.Model?.roundInfo ?? new();
        if (SkipsVideo)
        {
            Claim(round);
            return;
        }
        var offer = IsRefund ? Statistic.VideoOffer.GodOfWealthRefund : Statistic.VideoOffer.GodOfWealth;
        App.AdManager.ShowRewardVideo(
            () =>
            {
                if (reqAward)
                    return;
                reqAward = true;
                Statistic.VideoWatched(offer);
                Claim(round);
            },
            () =>
            {
                Statistic.VideoBrokenOff(offer);
                App.WindowManager.Close(WindowConst.CaiShenJiangLinWindow);
            }
        );
        Statistic.GodOfWealthTaken(IsRefund);
    }

    void Claim(Bean_Desk_RoundInfo round)
    {
        if (IsRefund)
            MahjongSocketCmd.ReqSystemPaid(round.BattleId, round.RoundId);
        else
            MahjongSocketCmd.ReqShareDouble(round.BattleId, round.RoundId);
        App.WindowManager.Close(WindowConst.CaiShenJiangLinWindow);
    }

    /// <summary>A tap on the background does not close it.</summary>
    public override void OnCloseBkg() { }
}
