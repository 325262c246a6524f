/*
 * Asks the server about the version award and the real name, claims their awards and books the
 * results. Each request registers its one-time handler before it is sent. CheckVersion compares
 * versions locally first and asks the server only when no update waits; both ways end in
 * FinishVersionCheck, which resumes a waiting CheckPopNotice through the shared isPopCheck and
 * popType. The claims share ShowAwards for the display and TakeBalances for the player's balances.
 */
using System.Globalization;

namespace Lumora.Client.Economy;

/// <summary>The awards for updating the program and for giving a real name.</summary>
public sealed partial class NoticeManager
{
    // The server's verifyState and awardState of a real name.
    const int Verified = 2,
        Claimed = 1;

    /// <summary>
    /// ResetData keeps this object and only sets its init to false, which makes the next pop-up
    /// check compare versions again; realNameInfo it drops.
    /// </summary>
    public BeanVersionInfo? versionInfo;
    public RealNameInfo? realNameInfo;

    /// <summary>The usual <see cref="lvgrade"/>, which spares iOS players the real-name window.</summary>
    public const int UsualGrade = 2;

    /// <summary>From the server list.</summary>
    public int lvgrade;

    /// <summary>The account was created on this version, so there was no update to reward.</summary>
    public bool hideVersionReward { get; private set; }

    /// <summary>
    /// The two patterns form one test, so hideVersionReward rules out both. Without version info
    /// the result is false.
    /// </summary>
    public bool IsShowRed() => !hideVersionReward && versionInfo is { canAward: true } or { canUpdate: true };

    /// <summary>
    /// True only if a first version is stored, equals the running one and no update waits. No
    /// stored version gives false, so the reward stays visible.
    /// </summary>
    public void UpdateHideVersionReward() =>
        hideVersionReward =
            GameUtils.GetPlayerLocalStorage(LocalStorageKey.FirstVersion) is { Length: > 0 } first
            && first == GlobalConst.GetVerClient()
            && versionInfo is not { canUpdate: true };

    public void CheckVersion()
    {
        if (versionInfo is not { } info)
            return;
        // Withdraws an earlier answer until the server confirms it again; when an update waits it
        // stays false.
        info.canAward = false;
        // A negative comparison means that the running version is older. A missing or empty
        // version counts as no update. The call below reads canUpdate, so it must follow.
        info.canUpdate = info.version is { Length: > 0 } newest && GameUtils.CompareVersion(GlobalConst.GetVerClient(), newest) < 0;
        UpdateHideVersionReward();
        if (info.canUpdate)
        {
            FinishVersionCheck(info);
            return;
        }
        App.MessageCenter.AddOnce(HttpMsg.CAN_GET_VERSION_AWARD, OnCanGetVersionAward);
        MahjongHttpCmd.CanGetVersionAward(Android.GetChannel(), GlobalConst.GetVerClient());
    }

    void OnCanGetVersionAward(object? answer)
    {
        if (versionInfo is not { } info)
            return;
        info.canAward = Json.Parse(answer).Get("data").Bool("success");
        FinishVersionCheck(info);
    }

    void FinishVersionCheck(BeanVersionInfo info)
    {
        // Must be set before CheckPopNotice runs, which would otherwise find init false and start
        // the version check over and over.
        info.init = true;
        UpdateRed();
        if (!isPopCheck)
            return;
        // PopVersionOrBoard reads this mark and sets it back to Checking, so one check result
        // serves one attempt.
        if (popType == PopState.Checking && (info.canUpdate || info.canAward))
            popType = PopState.VersionDue;
        CheckPopNotice(false);
    }

    public void GetVersionAward()
    {
        App.MessageCenter.AddOnce(HttpMsg.GET_VERSION_AWARD, OnVersionAward);
        MahjongHttpCmd.GetVersionAward(Android.GetChannel(), GlobalConst.GetVerClient());
    }

    void OnVersionAward(object? answer)
    {
        var data = Json.Parse(answer).Object("data");
        var granted = data.Bool("success");
        // ShowAwards also closes the notice window, and it runs only for a granted claim. The
        // award is marked as taken only if there was something to show.
        if (granted && ShowAwards(data, WindowConst.NoticeWindow) && versionInfo != null)
            versionInfo.canAward = false;
        Statistic.VersionAward(granted);
        if (data != null)
            TakeBalances(data);
        UpdateRed();
    }

    public void GetRealNameInfo()
    {
        App.MessageCenter.AddOnce(HttpMsg.REAL_NAME_INFO, OnRealNameInfo);
        MahjongHttpCmd.GetRealNameInfo();
    }

    void OnRealNameInfo(object? body)
    {
        // An answer that is no object changes nothing, and an object without data clears the info.
        // Data that parses to null keeps the former info.
        if (Json.Parse(body) is JsonObject answer)
            realNameInfo = answer.Object("data") is { } data ? Json.Parse<RealNameInfo>(data.ToJsonString()) ?? realNameInfo : null;
        // Nobody is asked when the info is missing, the name is verified, or the channel is Huawei
        // or Oppo.
        if (realNameInfo is null or { verifyState: Verified } || Android.GetChannel() is AndroidChannel.HUAWEI or AndroidChannel.OPPO)
            return;
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios && lvgrade == UsualGrade)
        {
            App.PopWindowManager.CloseActivity(PopWindowType.RealNameWindow);
            return;
        }
        // It takes the place of all that wait; one that shows is closed first.
        App.PopWindowManager.ClearActivities();
        App.PopWindowManager.StartActivity(PopWindowType.RealNameWindow);
    }

    public void GetRealNameAward()
    {
        App.MessageCenter.AddOnce(HttpMsg.REAL_NAME_AWARD, OnRealNameAward);
        MahjongHttpCmd.RealNameAward();
    }

    void OnRealNameAward(object? answer)
    {
        if (Json.Parse(answer).Object("data") is not { } data)
            return;
        // The fallback of -1 keeps an answer without "ret" from passing for success, which is 0.
        if (data.Int("ret", -1) == 0 && realNameInfo != null)
            realNameInfo.awardState = Claimed;
        ShowAwards(data, WindowConst.RealNameWindow);
        TakeBalances(data);
    }

    static void TakeBalances(JsonNode data) => PlayerInfoMgr.Instance.loginData.userInfo.SetUserInfoFromServerData(data.Get("userInfo"));

    /// <summary>Shows the answer's awards in place of the window that claimed them. False when it has none.</summary>
    static bool ShowAwards(JsonNode? data, string claimWindow)
    {
        List<RewardInfo> rewards = [];
        // Keys are item numbers and values are counts: an award {"3": 50} becomes 50 of reward
        // type 3. Keys that are not whole numbers are skipped.
        foreach (var (key, count) in data.Items("awards").OfType<JsonObject>().SelectMany(award => award))
            if (int.TryParse(key, CultureInfo.InvariantCulture, out var item))
                rewards.Add(new((RewardType)item, count.AsLong()));
        if (rewards.Count == 0)
            return false;
        GameUtils.ShowRewardList(rewards);
        App.WindowManager.Close(claimWindow);
        return true;
    }
}
