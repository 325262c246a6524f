// What other features already call here. Each class leaves this file when it is built.
namespace Lumora.Client.Net;

/// <summary>
/// A config request that names no priority gets Default. The numbers are set by hand, so a level
/// can be added between Game and System without changing either.
/// </summary>
public enum HttpPriority { Default = 0, Game = 1, System = 999 }

public sealed class ConfigCenter : Singleton<ConfigCenter>
{
    /// <summary>
    /// Null for each name, in line with HasConfig, which answers false for each name. Callers need
    /// a fallback value of their own.
    /// </summary>
    public JsonNode? GetConfig(string name) => null;
    public bool HasConfig(string name) => false;

    /// <summary>
    /// The delegate is not invoked, neither at once nor later, so nothing that must happen may hang
    /// on it. The same holds for GetConfigByNameList.
    /// </summary>
    public void GetConfigByName(string name, Action<string> resDelegate, HttpPriority priority = HttpPriority.Default) =>
        NotThereYet.Tell("ConfigCenter.GetConfigByName");

    public void GetConfigByNameList(IReadOnlyList<string> nameList, Action<IReadOnlyDictionary<string, string>> resDelegate, bool isLocal, HttpPriority priority = HttpPriority.Default) =>
        NotThereYet.Tell("ConfigCenter.GetConfigByNameList");
}

public sealed class ConnectManager : MonoSingleton<ConnectManager>
{
    /// <summary>
    /// The result is 1 for each type, so it does not tell home types apart.
    /// </summary>
    public int ChangeServerForEnter(HomeType type) { NotThereYet.Tell("ConnectManager.ChangeServerForEnter"); return 1; }
    public void ClearConnectTimeout(GameSocketType type) => NotThereYet.Tell("ConnectManager.ClearConnectTimeout");
    /// <summary>
    /// An empty text and not null, so callers can test it by length.
    /// </summary>
    public string GetServerByRoom(int id) { NotThereYet.Tell("ConnectManager.GetServerByRoom"); return ""; }
}

public sealed class SocketManager : BaseBehaviour
{
    /// <summary>
    /// Each call builds another scene object with its own manager. There is no shared instance as
    /// with the singletons here, so the caller has to keep the result.
    /// </summary>
    public static SocketManager Create(GameSocketType type)
    {
        var home = new SceneObject(nameof(SocketManager));
        home.KeepOnLoad();
        return home.AddComponent<SocketManager>();
    }

    public void Close() => NotThereYet.Tell("SocketManager.Close");
    /// <summary>
    /// False for each address, as with ChangeServer. Code that acts on true stays on its present
    /// server.
    /// </summary>
    public bool IsServerAvailable(string server) { NotThereYet.Tell("SocketManager.IsServerAvailable"); return false; }
    public bool ChangeServer(string socketUrl) { NotThereYet.Tell("SocketManager.ChangeServer"); return false; }
    public string GetCurServer() { NotThereYet.Tell("SocketManager.GetCurServer"); return ""; }
}

public sealed class SocketMessageHandler : MonoSingleton<SocketMessageHandler>
{
    /// <summary>
    /// The setter is private, so a change from outside goes through SetIsLoading. It starts as
    /// false, and whoever sets it to true has to set it back.
    /// </summary>
    public bool IsLoading { get; private set; }
    public void SetIsLoading(bool isLoading) => IsLoading = isLoading;
}

public static class MahjongHttpCmd
{
    public static void ServerInfo(string version) => NotThereYet.Tell("MahjongHttpCmd.ServerInfo");
    public static void GetServer(string version) => NotThereYet.Tell("MahjongHttpCmd.GetServer");
    public static void BuyShopItem(int id) => NotThereYet.Tell("MahjongHttpCmd.BuyShopItem");
    public static void BuyShopItemByTicket(int id) => NotThereYet.Tell("MahjongHttpCmd.BuyShopItemByTicket");
    public static void ReqGeoLocation(float lon, float lat) => NotThereYet.Tell("MahjongHttpCmd.ReqGeoLocation");
}

public static class MahjongSocketCmd
{
    public static void PlayerInfo() => NotThereYet.Tell("MahjongSocketCmd.PlayerInfo");
    public static void GameReload(int homeId) => NotThereYet.Tell("MahjongSocketCmd.GameReload");
    public static void HomeExit() => NotThereYet.Tell("MahjongSocketCmd.HomeExit");
    public static void HomeQuit(bool changeDesk) => NotThereYet.Tell("MahjongSocketCmd.HomeQuit");
    public static void ReqJoinRoom(int homeId, bool dingweiAuthorised, string uuid) => NotThereYet.Tell("MahjongSocketCmd.ReqJoinRoom");
    public static void ReqStartLevel(int level) => NotThereYet.Tell("MahjongSocketCmd.ReqStartLevel");
    public static void StartMatch(int serverId) => NotThereYet.Tell("MahjongSocketCmd.StartMatch");
}
