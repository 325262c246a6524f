/*
 * Fills its cards from TimedOnlineRewardMgr at opening and again at each UpdateOnlineRewardData,
 * which the manager also dispatches when a reward's hours begin or end.
 */
namespace Lumora.Client.Economy;

/// <summary>Shows one card for each timed reward of the day.</summary>
public sealed class TimedOnlineRewardWindow : BaseWindow
{
    public TimedOnlineRewardCard[] cards = null!;
    public SceneObject helpWindow = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        UpdateData(null);
        Listen(EventConst.UpdateOnlineRewardData, UpdateData);
        Statistic.OnlineRewardShown();
        // Asked for after Listen, so the push that answers redraws the cards.
        TimedOnlineRewardMgr.Instance.CheckPullData(true);
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        App.PopWindowManager.CloseActivity(PopWindowType.TimedOnlineRewardWindow);
        App.MessageCenter.Dispatch(EventConst.UpdateHallLeft);
        App.FirePowerMgr.CheckAfterClosing();
    }

    void UpdateData(object? body)
    {
        var manager = TimedOnlineRewardMgr.Instance;
        // Cards and rewards are paired by index; with another count, such as the empty list before
        // the first push, the cards stay untouched.
        if (manager.rewardDatas.Count != cards.Length)
            return;
        for (var i = 0; i < cards.Length; i++)
            cards[i].SetData(manager.rewardDatas[i], manager.GetNowTime());
    }

    void OnHelp() => helpWindow.SetActive(!helpWindow.ActiveSelf);

    void OnHideHelp() => helpWindow.SetActive(false);
}
