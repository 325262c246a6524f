namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class AppGuideManager : Singleton<AppGuideManager>
{
    public void SetIsRequstAward(bool value) => NotThereYet.Tell("AppGuideManager.SetIsRequstAward");

    public void resetData() { }

    public bool IsRegistered => false;

    public bool ShowAppGuideBtn() => false;

    public string GetAwardText() => "";

    public string GetAwardType() => "";

    public void GetAppGuideInfo() => NotThereYet.Tell("AppGuideManager.GetAppGuideInfo");

    /// <summary>Where beginners with few coins play.</summary>
    public const int SafeRoom = 20006;

    /// <summary>Takes such a beginner straight there.</summary>
    public bool BaoyingStart()
    {
        const int FewCoins = 2000;
        var session = PlayerInfoMgr.Instance;
        if (
            session.homeConfig is not { category: 1, homeList: { } rooms }
            || session.loginData.userInfo.coin > FewCoins
            || rooms.Find(room => room.serverId == SafeRoom) is not { } safe
        )
            return false;
        session.EnterGame(safe);
        return true;
    }

    public void GetMinGoldPaid() => NotThereYet.Tell("AppGuideManager.GetMinGoldPaid");

    public void ShowMinGoldPaidAward(long amount) => GameUtils.ShowReward(RewardType.Coin, amount);
}
