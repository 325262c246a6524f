// What other features already call here. Each class leaves this file when it is built.
namespace Lumora.Client.Login;

/// <summary>Who is signed in.</summary>
public static class GameContext
{
    public static bool loginSuccess { get => Kept.LoginSuccess; set => Kept.LoginSuccess = value; }
    public static int Uid { get => Kept.Uid; set => Kept.Uid = value; }

    /// <summary>The room that the player is in.</summary>
    public static int homeid { get => Kept.Homeid; set => Kept.Homeid = value; }

    static State Kept => Stage.Current.Single<State>();

    sealed class State
    {
        public bool LoginSuccess;
        public int Uid, Homeid;
    }
}

/// <summary>The player's session: what the login answered, and the room being played.</summary>
public sealed partial class PlayerInfoMgr : Singleton<PlayerInfoMgr>
{
    public LoginData? loginData;
    public JsonNode? shopCfg, appShopCfg, ruleConfig;
    public ServerBoardInfo? serverBoard;

    public ScoreInfoResultData? ScoreData, FriendScoreData;

    /// <summary>Why the server refused the last request.</summary>
    public int errorCode = -1;
    public long hasPlayChaoShanNum;
    public bool isBackGround, isInBackGround, isReloadStatus, isInResult, isSharing, hasEmitReadyGo;
    long curTime, localTime;

    public bool IsChangeDeskClickAndNoMatchStartYet { get; set; }
    public bool IsFromDebugLogin() => false;
    public bool IsSameDebugID() => false;

    public string GetLoginDataGameSessionFromLocalStorage() => App.LocalStorage.GetString(LocalStorageKey.SessionKey);
    public int GetLoginDataUserIdFromLocalStorage() => int.TryParse(SessionPart(0), out var uid) ? uid : 0;
    public long GetLoginDataSessionExpireTimeStampFromLocalStorage() => long.TryParse(SessionPart(2), out var time) ? time : 0;

    public List<int> GetLoginDataSessionGrayScaleFromLocalStorage() =>
        App.LocalStorage.HasKey(LocalStorageKey.SessionGrayScaleKey) ? [App.LocalStorage.GetInt(LocalStorageKey.SessionGrayScaleKey)] : [];

    string SessionPart(int index) => GetLoginDataGameSessionFromLocalStorage().Split('|') is { Length: >= 3 } parts ? parts[index] : "";

    public void SetCurTime(long time) => (curTime, localTime) = (time, GameUtils.GetTimestamp());

    public long GetServerTime(bool addPastTime) => curTime == 0 ? GameUtils.GetTimestamp()
        : addPastTime ? curTime + Math.Max(0, GameUtils.GetTimestamp() - localTime) : curTime;
}

public sealed class LoginData
{
    public UserInfo userInfo = new();
    public ChargeInfo chargeInfo = new();
    public UserBag userBag = new();
    public CardInfo cardInfo = new();
    public string session = "", socketSecret = "", IPAddress = "";
    public long bean, tr;
    public JsonArray? WhiteList;
    public Sw? sw;
    public Fc? fc;

    public void SetLastGame(int gameType, int subType) => NotThereYet.Tell("LoginData.SetLastGame");

    public void setData(BeanResHttpLogin data, JsonNode json)
    {
        (session, socketSecret, bean, tr) = (data.session ?? "", data.socketSecret ?? "", data.bean, data.tr);
        if (data.userInfo is not { } user) return;
        (userInfo.uid, userInfo.coin, userInfo.nickname, userInfo.Zuanshis) = (user.uid, user.coin, user.nickname ?? "", user.zshi);
    }
}

/// <summary>What a login answers.</summary>
public sealed class BeanResHttpLogin
{
    public string? session, refresh, socketSecret, gameSession;
    public BeanUserInfo? userInfo;
    public int homeId, ioshomeid, tr;
    public bool isNew;
    public long bean;
    public BeanFc? fc;
    public BlackUserInfo? blackUserInfo;
}

public sealed class BeanUserInfo
{
    public int uid;
    public long coin, zshi;
    public string? nickname;
}

public sealed class BeanFc { public int gameSessionLogin; }

/// <summary>The account may not play for some days, from a time in seconds on.</summary>
public sealed class BlackUserInfo
{
    public int status, days;
    public long startTime;
}

/// <summary>One game server of the server list.</summary>
public sealed class BeanGetSeverInfo
{
    public int serverId, playerLimit, currentPlayerNum, friendRoomServerNo, serverStatus;
    public string addr = "";
    public float weight;
    public List<int>? homeIdRange;
    public bool friendRoomOpen, goldRoomOpen;
    public ServerType serverType = ServerType.Normal;
}

public sealed class ProfileInfo { public long uid; }

public sealed class UserInfo
{
    public int uid, av, bu, verifyState, sex, areaId, userType, avatarBoder, gender;
    public string nickname = "", avatarUrl = "", openId = "", avtarUrl = "", channel = "", lastLong = "";
    public long coin, Zuanshis, lastAddMiniTime, invitedBy;
}

public sealed class ChargeInfo { public long creditsBalance; }
public sealed class UserBag { public int ticket; }

/// <summary>The location check that was bought, until a time in seconds.</summary>
public sealed class CardInfo { public int beginTime, endTime, uid; }

/// <summary>Switches of the login answer.</summary>
public sealed class Sw
{
    public bool reADSwitch, readGPS;
    public int shareOpen, cityUpdateDis, newScene, emConsumeType, score_showtime, friendGameOpen, friendGameHistoryOpen;
}

/// <summary>Function configuration of the login answer; most numbers are roll-outs from 0 to 10.</summary>
public sealed class Fc
{
    public int hongZhongXueliu, hongZhongXueliuBXP, zuoPaiWuXianHu, newHallBgm, newGameBgm, zpwxhHuBgm, newCardSound, shakemultiple = -1;
    public Dictionary<GameType, bool>? gameTypes;
}

public sealed record ServerBoardInfo(JsonNode data, bool opened)
{
    public bool opened { get; set; } = opened;
}

/// <summary>The coin rooms of a game type.</summary>
public sealed class BeanHomeInfo
{
    public int category, subType;
    public List<BeanHomeDetail>? homeList;
}

public sealed class BeanHomeRes { public List<BeanHomeDetail>? data; }

public sealed class BeanHomeDetail
{
    public int category, subType, subCategory, serverId, serverIdApp, level, horseNum, openGhostType, playerNum, extendMatch;
    public long basePoint, cost, minEnterCoin, maxEnterCoin, openBeginTime, openEndTime;
    public bool locked, twelveGroundContract, ronWin, toolSwitch, positionSwitch, voiceSwitch;
    public List<int>? extendMatchNum;
    public BeanGoldRule? goldRule;
}

public enum LoginProgressType { GetServer, UpdateToAppStore, CodePatch, AssetBundle, PreloadAssetBundle, CheckAccount, Login, ConnectSocket, GateLogin, PlayerInfo, GetConfig }

public enum LoginRequestType { Default, Apple, Guest, Weixin, WxSession, AppleSession, Doz }

public sealed class LoginRequest
{
    public string authCode = "", code = "", refresh = "", userId = "", clientData = "";
    public LoginRequestType type;
}

public abstract class LoadingView : BaseView
{
    public override ViewConst GetViewKey() => ViewConst.Loading;
    public abstract void UpdateDes(string text, string sub);
}

public sealed class LoginManager : MonoSingleton<LoginManager>
{
    public int loginStep;
    public LoginRequest? loginRequest;

    public LoginRequest? GetLoginRequest() => loginRequest;
    public void OnRelogin(bool bySession) => NotThereYet.Tell("LoginManager.OnRelogin");

    public int ConvertLoginType(LoginRequest? request) => request?.type switch
    {
        null => 0,
        LoginRequestType.Apple => 20,
        LoginRequestType.Guest => 2,
        LoginRequestType.Weixin => 4,
        LoginRequestType.WxSession => 3,
        LoginRequestType.AppleSession => 21,
        LoginRequestType.Doz => 22,
        _ => 1,
    };

    public void UpdateLoginProgress(LoginProgressType progressType, float percent) { }
    public void UpdateDownPress(float downloaded, float total, float downloadProgress) { }
}

/// <summary>The start of the game. So far it drives the timers and the second's beat.</summary>
public sealed class MainController : MonoSingleton<MainController>
{
    public bool hasGetServer;

    public void CheckParallelLoginSteps() => NotThereYet.Tell("MainController.CheckParallelLoginSteps");

    protected override void OnStart() => TimerManager.Instance.doLoop(1000, Beat);
    protected override void OnFrame() => TimerManager.Instance.AdvanceTime();

    void Beat() => App.MessageCenter.Dispatch(EventConst.LOOP);
}
