// What other features already call here. Each class leaves this file when it is built.
namespace Lumora.Client.Platform;

/// <summary>The phone's host program, in whose place the desktop answers.</summary>
public static class Android
{
    public static string GetChannel() => "official";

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

public static class PlatformUtils { public static void SetFriendRoomId(int id) => NotThereYet.Tell("PlatformUtils.SetFriendRoomId"); }
public static class ShareUtils { public static void share(string type, Dictionary<string, object?> data, int scene) => NotThereYet.Tell("ShareUtils.share"); }
public static class WeChatController { public static void PhoneVibrate(int type) => Android.SendToJava("vibrate", type switch { 0 => "15", 1 => "20", _ => "25" }); }

public sealed class AdManager : MonoSingleton<AdManager>
{
    public void LoadRewardAd() { }

    public void ShowRewardVideo(Action adDelegateSuc, Action adDelegateFail)
    {
        NotThereYet.Tell("AdManager.ShowRewardVideo");
        adDelegateFail();
    }
}

/// <summary>Events for the game's own statistics. Until they are built they go nowhere.</summary>
public static class Statistic
{
    public static void FuncRunTime(string value1, long value2, string value3) { }
    public static void LoginFlow(int step, int repairType) { }
    public static void EnterHall(int value) { }
    public static void HallActivityAction(string value1, string value2, string value3) { }
    public static void ABCalcMd5Failed(string value1) { }
    public static void RewardVideoRetry() { }
    public static void RewardVideoCancel() { }
    public static void Clear() { }
}

public static class TAUtils { public static void Recharge_click(int recharge_id, int recharge_value, int recharge_type, int scene) { } }
