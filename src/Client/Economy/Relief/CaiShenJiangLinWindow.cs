namespace Lumora.Client.Economy;

/// <summary>The god-of-wealth bonus as a window of its own. Arguments: the round's result, one that is unused, the kind of offer.</summary>
public sealed class CaiShenJiangLinWindow : BaseWindow
{
    const int SystemPaid = 1;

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
    long money;
    int multi,
        shareType;
    bool reqAward;

    bool IsRefund => shareType == SystemPaid;
    static bool SkipsVideo => App.HyManager.GetIsHy() || !App.AdManager.GetHasVideo();

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        var info = CaiShenJiangLinMgr.Instance.GetInfo();
        (money, shareType, multi) = (Args(datas).Optional(0, 0L), Args(datas).Optional(2, 0), info.multi);
        Gou.SetActive(false);
        rewardBtn.Sprite =
            "wealthcomming_btn_01_"
            + (
                SkipsVideo
                    ? IsRefund
                        ? "16"
                        : "15"
                    : IsRefund
                        ? "02"
                        : "01"
            );
        Statistic.GodOfWealthShown(IsRefund);
        var (first, second) = Captions();
        foreach (var (label, word) in new[] { (lab1, first), (lab2, second) })
        {
            label.Sprite = $"wealthcomming_word_01_0{word}";
            label.SetNativeSize();
        }
        (labCoin.Value, heap.Sprite) = (App.StringUtils.ConvertToChineseUnit(info.gold), MoneyPicture.OfCoins(info.gold));
        btnEffect0.SetActive(shareType == 0);
        btnEffect1.SetActive(shareType != 0);
        groupEffect ??= Templates.Instantiate("effects/xiaochenxgucaitiao", group);
    }

    public int GetShowType() => CaiShenJiangLinMgr.ShowType(money, multi);

    (int, int) Captions() =>
        GetShowType() switch
        {
            1 => (2, 6),
            2 => (2, 5),
            3 => (1, 5),
            4 => (1, 6),
            5 => (1, 4),
            6 => (7, 3),
            7 => (1, 9),
            8 => (2, 9),
            _ => multi == 1 ? (8, 2) : (2, 3),
        };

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
