using System.Net;

namespace Lumora.Client.Framework;

/// <summary>The server addresses of the chosen environment.</summary>
public sealed class GlobalData
{
    public string httpSvr = "",
        env = "";

    /// <summary>The host of <see cref="httpSvr"/>, and its IP address once that is known.</summary>
    public string domainSvr = "",
        mainIp = "";

    /// <summary>The login asks <see cref="httpSvr"/> for the socket's address.</summary>
    [CalledByPatches]
    public string socketSvr = "";

    public GlobalData()
    {
        env = GlobalConst.Env;
        InitUrl();
    }

    /// <summary>
    /// By what somebody else's server is known: its key, or else its host and port. Empty on the player's own. Stored credentials and the
    /// player's identity depend on it.
    /// </summary>
    public string RemoteServer =>
        !Settings.IsRemote ? ""
        : Settings.RemoteGame.Length > 0 ? Settings.RemoteGame
        : RemoteAddress;

    /// <summary>Host and port of that server.</summary>
    public string RemoteAddress => Uri.TryCreate(httpSvr, UriKind.Absolute, out var server) ? server.Authority : "";

    public string VerClient { get; private set; } = "";

    public void ChangeEnv(string env)
    {
        Log.Debug($"ChangeEnv env {env}");
        this.env = env;
        InitUrl();
    }

    public void ChangeDebugChannel(string channel)
    {
        Log.Debug($"ChangeDebugChannel channel = {channel}");
        // "offical" is how the debug panel spells it.
        GlobalConst.testChannel = channel switch
        {
            "offical" => "official",
            "ios" or "huawei" or "oppo" or "vivo" => channel,
            _ => GlobalConst.testChannel,
        };
        Log.Debug($"ChangeDebugChannel  GlobalConst.testChannel = {GlobalConst.testChannel}");
    }

    public void InitUrl()
    {
        VerClient = GlobalConst.GetVerClient();
        socketSvr = $"wss://{Settings.ProductionHost}/wss61";
        httpSvr = GetDefaultServerAddr(env);
    }

    /// <summary>Returns the address of an environment's server, and makes its host the <see cref="domainSvr"/>.</summary>
    public string GetDefaultServerAddr(string env)
    {
        var address = AddressOf(env);
        if (Uri.TryCreate(address, UriKind.Absolute, out var server))
            domainSvr = server.Host;
        // To a developer's own server the client is newer than its build, so that it offers no update.
        if (env == EnvName.LocalHost)
            VerClient = OneStepAbove(GlobalConst.GetVerClient());
        ResolveDomain();
        return address;
    }

    static ClientSettings Settings => Stage.Current.Single<ClientSettings>();

    static string AddressOf(string env) =>
        env == Settings.Environment && Settings.ServerAddress.Length > 0
            ? Settings.ServerAddress
            : env switch
            {
                EnvName.Prod => $"https://{Settings.ProductionHost}/server1/",
                EnvName.GameOuter => $"https://{Settings.OuterTestHost}/server1/",
                EnvName.LocalHost => "http://127.0.0.1/server1/",
                EnvName.Velmorin => $"http://{Settings.DeveloperHost}/server1/",
                _ => "",
            };

    /// <summary>"3.3.9" becomes "3.4.0": the digits are incremented as one number.</summary>
    static string OneStepAbove(string version) =>
        string.Join(
            '.',
            (version.Split('.').Aggregate(0, (sum, part) => sum * 10 + (int.TryParse(part, out var n) ? n : 0)) + 1)
                .ToString()
                .ToCharArray()
        );

    void ResolveDomain()
    {
        if (IPAddress.TryParse(domainSvr, out var known))
        {
            mainIp = known.ToString();
            return;
        }
        if (domainSvr.Length == 0)
        {
            Log.Debug("尝试域名转ip异常");
            return;
        }
        Stage
            .Current.Single<Web>()
            .Resolve(
                domainSvr,
                address =>
                {
                    if (address != null)
                        mainIp = address.ToString();
                    else
                        Log.Debug("尝试域名转ip异常");
                }
            );
    }
}
