// What other features already call here. Each class leaves this file when it is built.
namespace Lumora.Client.Platform;

/// <summary>The phone's host program, in whose place the desktop answers.</summary>
public static class Android
{
    public static string GetChannel() => "official";
    public static string GetStatisticChannel() => "official";

    /// <summary>
    /// Matches the type exactly, case included, and answers two types in place. Any other type,
    /// such as "GetDeviceId", goes to NotThereYet.Tell with its name and yields an empty string, so
    /// callers get text rather than null for it.
    /// </summary>
    public static string SendToJava(string type, JsonNode? param = null)
    {
        switch (type)
        {
            case "GetVersionName": return GlobalConst.VerClient;
            case "GetDeviceLevel": return "2";
            default: NotThereYet.Tell($"Android.SendToJava {type}"); return "";
        }
    }
}

/// <summary>
/// The set, get and reset methods share one number, Parameters.Room. It starts at -1 and a reset
/// puts -1 back, so after SetFriendRoomId(7) the getter gives 7, and after ResetFriendRoomId it
/// gives -1 again.
/// </summary>
public static class PlatformUtils
{
    public static void SetFriendRoomId(int id) => Launch.Room = id;
    public static int GetFriendRoomId() => Launch.Room;
    public static void ResetFriendRoomId() => Launch.Room = -1;
    public static int GetInviterId() => -1;
    public static string GetGuestId() => Android.SendToJava("GetDeviceId");
    public static void LoginOver() => NotThereYet.Tell("PlatformUtils.LoginOver");

    /// <summary>
    /// Looked up through the current stage on each call instead of being kept in a static field, so
    /// the room id belongs to the stage that is current at that moment.
    /// </summary>
    static Parameters Launch => Stage.Current.Single<Parameters>();
    sealed class Parameters { public int Room = -1; }
}

public sealed class NotificationMgr : Singleton<NotificationMgr> { public void RequstDeviceToken(bool reqPerm) { } }
public static class ShareUtils { public static void share(string type, Dictionary<string, object?> data, int scene) => NotThereYet.Tell("ShareUtils.share"); }
/// <summary>
/// Turns the type into text before passing it on: 0 becomes "15", 1 becomes "20", and any other
/// number, negative ones included, becomes "25".
/// </summary>
public static class WeChatController { public static void PhoneVibrate(int type) => Android.SendToJava("vibrate", type switch { 0 => "15", 1 => "20", _ => "25" }); }

public sealed class AdManager : MonoSingleton<AdManager>
{
    /// <summary>A video ended while the connection was down; its reward waits.</summary>
    public bool DoSuccess;
    public Action? rewardAdComplete;

    public void LoadRewardAd() { }

    /// <summary>
    /// Reports the call and then runs the failure delegate before returning. A caller must
    /// therefore have its state ready before it calls, because its failure path runs inside this
    /// call and not in a later frame.
    /// </summary>
    public void ShowRewardVideo(Action adDelegateSuc, Action adDelegateFail)
    {
        NotThereYet.Tell("AdManager.ShowRewardVideo");
        adDelegateFail();
    }
}

/// <summary>Events for the game's own statistics. Until they are built they go nowhere.</summary>
public static class Statistic
{
    /// <summary>
    /// The bodies here are empty, but C# still evaluates the arguments at the call site, so an
    /// expression there that throws or has a side effect does so even though no event is sent.
    /// </summary>
    public static void FuncRunTime(string value1, long value2, string value3) { }
    public static void LoginFlow(int step, int repairType) { }
    public static void LoginResult(string result) { }
    public static void GoldStartMatch(string category, string serverId) { }
    public static void GoldStart(string category, string serverId) { }
    public static void GoldEnd(string category, string serverId) { }
    public static void RoundEnd(Push_Desk_RoundEndInfo info) { }
    public static void KickUserClick(string choice) { }
    public static void KickUserErrClick() { }
    public static void EnterHall(int value) { }
    public static void AppTaskAward(string taskId, string category, string coins) { }
    public static void HallActivityAction(string value1, string value2, string value3) { }
    public static void ABCalcMd5Failed(string value1) { }
    public static void RewardVideoRetry() { }
    public static void RewardVideoCancel() { }
    public static void Clear() { }
}

public static class MWStatistic
{
    public static void SetUserId(string uid) { }
    public static void Login() { }
}

public static class TAUtils
{
    public static void SetCommonProperties() { }
    public static string GetDistinctId() => "";
    public static void Recharge_click(int recharge_id, int recharge_value, int recharge_type, int scene) { }
}
