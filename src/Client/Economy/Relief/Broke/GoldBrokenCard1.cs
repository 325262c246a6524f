/*
 * Offers the day's relief on a card and claims it when tapped. UpdateCard runs first: it decides
 * whether the card shows and stores the currency and the amount in beans and freeGoldNum.
 * OnFreeBtn reads the remaining counts anew and goes to Claim, directly for a free relief or after
 * a video through ClaimForVideo. Claim relies on both stored fields.
 */
namespace Lumora.Client.Economy;

/// <summary>Today's relief, free or for a video, for a player who cannot even enter the lowest room.</summary>
public sealed class GoldBrokenCard1 : GoldBrokenCard
{
    public Text RelifeNum = null!;

    bool beans;
    long freeGoldNum;

    public void UpdateCard(GoldBrokeCardParam param, BeanHomeDetail? room)
    {
        // Hidden first, so that each early return below leaves the card hidden.
        Object.SetActive(false);
        beans = GameUtils.IsBeanType(param.gameType);
        NobleMultiple = NobleModel.Current.GetPrivilegeMultibleByLevel(NoblePrivilegeID.救济金倍数);
        if (room == null || App.AlmsMgr.reliefData is not { } relief || !PlayerInfoMgr.Instance.IsChuji(room.serverId, room.category))
            return;
        var (free, videos) = relief.Left(beans);
        // Free reliefs go first: with 1 free and 2 videos left the card shows 1 and "免费领取", with 0
        // and 2 it shows 2 and "看视频领".
        var video = free <= 0;
        // The room is the lowest of its game, so its minimum is the threshold.
        if (video && videos <= 0 || (beans ? Wallet.Current.Beans : Wallet.Current.Coins) >= room.minEnterCoin)
            return;
        if (!beans)
            Statistic.ReliefShown(video);
        freeGoldNum = relief.Amount(beans, video);
        RelifeNum.Value = $"今日剩余{Highlighted(video ? videos : free)}次";
        Show(beans, freeGoldNum * NobleMultiple, video ? "看视频领" : "免费领取", video);
    }

    public void OnFreeBtn()
    {
        if (PlayerInfoMgr.Instance.GetChujiServerConfig(false) is { } lowest)
            QuickStartNewMgr.Instance.serverId = lowest.serverId;
        // Without relief data both counts are 0, and the tap claims nothing.
        var (free, videos) = App.AlmsMgr.reliefData is { } relief ? relief.Left(beans) : default;
        if (free > 0)
        {
            // Tells analytics of a free relief.
            GoldBrokenWindow.valu2 = "1";
            Claim(AlmsMgr.Free);
        }
        else if (videos > 0)
            ClaimForVideo();
    }

    void ClaimForVideo()
    {
        if (!App.AdManager.GetHasVideo())
        {
            Statistic.ReliefClaimed(video: true, granted: false);
            App.AdManager.ShowNoVideoToast();
            return;
        }
        // Only the first callback claims; a video broken off is merely reported.
        App.AdManager.ShowRewardVideo(
            () =>
            {
                Statistic.VideoWatched(Statistic.VideoOffer.Relief);
                Claim(AlmsMgr.Video);
            },
            () => Statistic.VideoBrokenOff(Statistic.VideoOffer.Relief)
        );
    }

    void Claim(string type)
    {
        QuickStartNewMgr.Instance.GetGoldNum = freeGoldNum;
        if (beans)
            App.AlmsMgr.GetBeanReliefAward(type);
        else
            App.AlmsMgr.GetReliefAwardGold(type, "");
    }
}
