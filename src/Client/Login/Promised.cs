// What other features already call here. Each class leaves this file when it is built.
namespace Lumora.Client.Login;

/// <summary>Who is signed in.</summary>
public static class GameContext
{
    public static bool loginSuccess { get => Kept.LoginSuccess; set => Kept.LoginSuccess = value; }
    public static int Uid { get => Kept.Uid; set => Kept.Uid = value; }

    static State Kept => Stage.Current.Single<State>();

    sealed class State
    {
        public bool LoginSuccess;
        public int Uid;
    }
}

/// <summary>The player's session: what the login answered, and the room being played.</summary>
public sealed class PlayerInfoMgr : Singleton<PlayerInfoMgr>
{
    public LoginData? loginData;
    public BeanHomeDetail? curServerConfigInfo;
    public JsonNode? shopCfg, appShopCfg, ruleConfig;
    public ServerBoardInfo? serverBoard;

    public GameType GetGameType() => GameType.TypeNone;
    public BeanHomeDetail? GetServerConfig(int serverId) => null;
    public long GetServerTime(bool addPastTime) => GameUtils.GetTimestamp();
}

public sealed class LoginData
{
    public UserInfo userInfo = new();
    public ChargeInfo chargeInfo = new();
    public UserBag userBag = new();
    public long bean;
    public JsonArray? WhiteList;
    public Sw? sw;
    public Fc? fc;
}

public sealed class UserInfo
{
    public int uid, av;
    public string nickname = "", avatarUrl = "";
    public long coin, Zuanshis;
}

public sealed class ChargeInfo { public long creditsBalance; }
public sealed class UserBag { public int ticket; }

/// <summary>Switches of the login answer.</summary>
public sealed class Sw
{
    public bool reADSwitch, readGPS;
    public int shareOpen, cityUpdateDis, newScene, friendGameOpen, friendGameHistoryOpen;
}

/// <summary>Function configuration of the login answer; most numbers are roll-outs from 0 to 10.</summary>
public sealed class Fc
{
    public int hongZhongXueliu, hongZhongXueliuBXP, zuoPaiWuXianHu, newHallBgm, newGameBgm, zpwxhHuBgm, newCardSound;
    public Dictionary<GameType, bool>? gameTypes;
}

public sealed record ServerBoardInfo(JsonNode data, bool opened)
{
    public bool opened { get; set; } = opened;
}

public class BeanHomeInfo { public int category, subType; }

public sealed class BeanHomeDetail : BeanHomeInfo
{
    public int serverId;
    public long minEnterCoin;
}

public enum LoginProgressType { GetServer, UpdateToAppStore, CodePatch, AssetBundle, PreloadAssetBundle, CheckAccount, Login, ConnectSocket, GateLogin, PlayerInfo, GetConfig }

public sealed class LoginManager : MonoSingleton<LoginManager>
{
    public int loginStep;
    public void UpdateLoginProgress(LoginProgressType progressType, float percent) { }
    public void UpdateDownPress(float downloaded, float total, float downloadProgress) { }
}

/// <summary>The start of the game. So far it drives the timers and the second's beat.</summary>
public sealed class MainController : MonoSingleton<MainController>
{
    public bool hasGetServer;

    protected override void OnStart() => TimerManager.Instance.doLoop(1000, Beat);
    protected override void OnFrame() => TimerManager.Instance.AdvanceTime();

    void Beat() => App.MessageCenter.Dispatch(EventConst.LOOP);
}
