using System.Globalization;

namespace Lumora.Client.Economy;

/// <summary>Asks for a rating of the game now and then, and only after a round that the player has won.</summary>
public sealed class RateManager : MonoSingleton<RateManager>
{
    bool needShow;

    public override void Init()
    {
        // A time later than now is from when the clock ran ahead.
        var now = GameUtils.GetTimestamp();
        var installed = GetData(RateConst.InstallTime);
        if (installed == 0 || installed > now)
            SetData(RateConst.InstallTime, now);
        if (GetData(RateConst.LastShowTime) > now)
            SetData(RateConst.LastShowTime, now);
    }

    public void CheckResult(PbMessage message)
    {
        var end = message.PushDeskRoundEndInfo;
        var results =
            end?.BeanDeskRoundItemInfo?.ResultList.Select(result => (result.Uid, result.ActualCoinIncome))
            ?? end?.BeanDeskGZMJRoundItemInfo?.ResultList.Select(result => (result.Uid, result.ActualCoinIncome))
            ?? end?.BeanDeskSCMJRoundItemInfo?.ResultList.Select(result => (result.Uid, result.ActualCoinIncome))
            ?? [];
        needShow = results.Any(result => result.Uid == GameContext.Uid && result.ActualCoinIncome >= 1);
    }

    public void CheckShowRate()
    {
        if (!needShow)
            return;
        needShow = false;
        var last = GetData(RateConst.LastShowTime);
        // A week after the installation; then every month, or twice a year once the player has rated the game.
        var due =
            last == 0 ? GetData(RateConst.InstallTime) + 7 * DateUtils.DayMs
            : GetData(RateConst.SuccessCount) == 0 ? last + 30 * DateUtils.DayMs
            : last + 180 * DateUtils.DayMs;
        if (GameUtils.GetTimestamp() > due)
            ShowRate();
    }

    public void ShowRate()
    {
        SetData(RateConst.LastShowTime, GameUtils.GetTimestamp());
        new NativeRateUS(
            "鼓励一下,好运连连",
            "喜欢的话,请给我们五星好评哦!有任何建议也可以向我们吐槽~祝您好运满满!",
            "鼓励一下",
            "不够满意,去吐槽",
            "残忍拒绝"
        ).InitRateUS();
    }

    public void IncreateRateSuccess() => SetData(RateConst.SuccessCount, GetData(RateConst.SuccessCount) + 1);

    [CalledByPatches]
    public void Clear()
    {
        foreach (var key in (string[])[RateConst.InstallTime, RateConst.LastShowTime, RateConst.SuccessCount])
            SetData(key, 0);
    }

    public long GetData(string key) =>
        long.TryParse(KeychainManager.Instance.GetData(key), CultureInfo.InvariantCulture, out var value) ? value : 0;

    public void SetData(string key, long value) => KeychainManager.Instance.SetData(key, value.ToString(CultureInfo.InvariantCulture));
}
