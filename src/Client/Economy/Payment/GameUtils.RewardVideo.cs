namespace Lumora.Client.Helpers;

/// <summary>Plays videos that bring the player a reward.</summary>
public static partial class GameUtils
{
    /// <summary>The login answer enabled the question that follows an interrupted video.</summary>
    static bool AsksAgain => PlayerInfoMgr.Instance.loginData.sw.reADSwitch;

    /// <summary>
    /// Plays a rewarded video. If it is interrupted, asks whether to watch again (<paramref name="fail"/>) or skip the reward
    /// (<paramref name="giveUp"/>), provided the login answer enabled that question.
    /// </summary>
    /// <param name="count">The reward, which the question names when it is above 0.</param>
    /// <param name="type">Its <see cref="RewardType"/>: diamonds, or else coins.</param>
    public static void ShowRewardVideo(Action success, Action? fail, int count = 0, int type = 0, Action? giveUp = null)
    {
        Log.Debug("uuuu :: GameUtile.ShowRewardVideo - 000");
        if (!AsksAgain)
        {
            App.AdManager.ShowRewardVideo(success, () => giveUp?.Invoke());
            return;
        }
        Log.Debug("uuuu :: GameUtile.ShowRewardVideo - 111");
        App.AdManager.ShowRewardVideo(
            () =>
            {
                Log.Debug("uuuu :: GameUtile.ShowRewardVideo - success");
                success();
            },
            () =>
            {
                Log.Debug("uuuu :: GameUtile.ShowRewardVideo - fails");
                if (fail != null)
                    OfferToWatchAgain(fail, giveUp, count, type);
            }
        );
    }

    static void OfferToWatchAgain(Action again, Action? giveUp, int count, int type)
    {
        var currency = type == (int)RewardType.Diamond ? "钻石" : "金币";
        ShowSmallPop(
            PopUpType.NORMAL,
            count < 1 ? "观看完整的视频才能领取奖励哦~" : $"观看完整的视频才可领取{Highlighted(count)}{currency}哦~",
            sureCallBack: () =>
            {
                Statistic.RewardVideoRetry();
                again();
            },
            cancelCallBack: () =>
            {
                Statistic.RewardVideoCancel();
                giveUp?.Invoke();
            },
            sureLabel: "重新观看",
            cancelLabel: "放弃领取"
        );
    }
}
