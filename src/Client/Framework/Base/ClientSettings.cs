using System.ComponentModel.DataAnnotations;

namespace Lumora.Client.Framework;

/// <summary>
/// What differs between deployments: addresses, ids and keys of services. Each property is an entry of the profile's
/// settings.json, which its attributes check; nothing here is ever logged.
/// </summary>
public sealed class ClientSettings
{
    /// <summary>
    /// Whether the browser may open this address: a page on this computer, or one on the web that cannot be forged. The defaults name none.
    /// </summary>
    public static bool IsPage(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var page) && page.Scheme == (page.IsLoopback ? "http" : "https");

    [AllowedValues(EnvName.Prod, EnvName.GameOuter, EnvName.LocalHost, EnvName.Velmorin)]
    public string Environment { get; set; } = EnvName.Prod;

    /// <summary>Base address of the game's HTTP API. Empty: the environment's own.</summary>
    [WebAddress]
    public string ServerAddress { get; set; } = "";

    /// <summary>Whether the player is on somebody else's server and not on the one that runs in the game.</summary>
    public bool IsRemote { get; internal set; }

    /// <summary>The key by which that server is known, wherever it stands; empty when it has none, and is known by its address.</summary>
    public string RemoteGame { get; internal set; } = "";

    [HostName]
    public string ProductionHost { get; set; } = "127.0.0.1";

    [HostName]
    public string OuterTestHost { get; set; } = "127.0.0.1";

    [HostName]
    public string DeveloperHost { get; set; } = "127.0.0.1";

    /// <summary>Scheme, host and port for the legal and help pages, pictures, the service chat and payment notices.</summary>
    [WebAddress]
    public string WebContentHost { get; set; } = "https://127.0.0.1";

    [WebAddress]
    public string DeliveryHost { get; set; } = "https://127.0.0.1";

    [WebAddress]
    public string ServiceChatHost { get; set; } = "https://127.0.0.1";

    [WebAddress]
    public string PaymentNoticeHost { get; set; } = "https://127.0.0.1";

    [WebAddress]
    public string BundleHost { get; set; } = "";

    /// <summary>Host of the QR picture for sharing. Empty: the game's server.</summary>
    [WebAddress]
    public string CloudStorageHost { get; set; } = "";

    /// <summary>Downloads changed bundles at login, from <see cref="BundleHost"/> or, if that is empty, from the game's server.</summary>
    public bool UpdateBundles { get; set; }

    /// <summary>The key that code patches must be signed with, as ./tool patch key prints it. Empty: no patch is loaded.</summary>
    [PatchKey]
    public string PatchPublicKey { get; set; } = "";

    /// <summary>Default domain of the share pages (the server may name another), and their folder on it.</summary>
    [WebAddress]
    public string ShareDomain { get; set; } = "https://127.0.0.1";
    public string SharePath { get; set; } = "/share/";

    /// <summary>The messaging platform's mini program, and its test version.</summary>
    public string MiniProgramId { get; set; } = "gh_5c02b8d1e6f4";
    public string TestMiniProgramId { get; set; } = "gh_a81d04e9f27c";

    /// <summary>The page that stands in for the mini program on a computer. Empty: the game offers no way there.</summary>
    [WebAddress]
    public string MiniGamePage { get; set; } = "";

    public string ServiceChatAccessId { get; set; } = "6f1c0d52-a4e9-4b37-9d20-58e7c3b1f46a";

    /// <summary>The customer service's messenger account and telephone number, which the feedback window offers. Empty: there is none.</summary>
    public string ServiceAccount { get; set; } = "";
    public string ServicePhone { get; set; } = "";
    public string StoreId { get; set; } = "1000000000";

    /// <summary>Base address of the map web service. Empty: the game's server stands in for it.</summary>
    [WebAddress]
    public string MapAddress { get; set; } = "";

    /// <summary>The map service's keys: two for street lookups, and one for areas and suggestions.</summary>
    public string FirstGeocoderKey { get; set; } = "";
    public string SecondGeocoderKey { get; set; } = "";
    public string MapKey { get; set; } = "AAAAA-AAAAA-AAAAA-AAAAA-AAAAA-AAAAA";

    /// <summary>The packages under which the game is published, by the store; this build is one of them.</summary>
    public IReadOnlyDictionary<string, string> PackageIds { get; set; } =
        new Dictionary<string, string>
        {
            [AndroidChannel.OFFICIAL] = "com.lumora.cuiling",
            [AndroidChannel.HUAWEI] = "com.lumora.cuiling.huawei",
            [AndroidChannel.OPPO] = "com.lumora.cuiling.nearme.gamecenter",
            [AndroidChannel.VIVO] = "com.lumora.cuiling.vivo",
            [AndroidChannel.VIVOAD] = "com.lumora.cuiling.vivoad",
            [AndroidChannel.YINGYONGBAO] = "com.tencent.tmgp.lumora.cuiling",
        };
    public string PackageId { get; set; } = "com.lumora.cuiling";

    /// <summary>The ids of the iPhone build, which its store products begin with.</summary>
    public string BundleId { get; set; } = "com.lumora.cuiling";
    public string OuterTestBundleId { get; set; } = "com.lumora.cuiling.test";

    /// <summary>The server used during app store review; empty by default.</summary>
    public string ReviewHost { get; set; } = "";

    /// <summary>Where the event log goes. Empty: to the game's server.</summary>
    [WebAddress]
    public string AnalyticsAddress { get; set; } = "";
    public string AnalyticsPrefix { get; set; } = "00000000000000000000000000000000";

    /// <summary>The analytics SDK's receiving server, and its ids of the production and the test project.</summary>
    [WebAddress]
    public string AnalyticsSdkAddress { get; set; } = "https://127.0.0.1";
    public string AnalyticsSdkAppId { get; set; } = "9f41d0a7e6c3b25f08e1d7a4c9b36e50";
    public string AnalyticsSdkTestAppId { get; set; } = "e07b1d94c3a2f58e6b0d7c19a4e3f286";

    /// <summary>The iPhone ad SDK's key, and its app and rewarded-video ids of the production and the test environment.</summary>
    public string AdAppKey { get; set; } = "7c1e5b09d4f82a63e0b9c17d5a42f8e6";
    public string AdAppId { get; set; } = "a91d4e07c5b2d8";
    public string AdPlacementId { get; set; } = "b3f9c0e5d71a26";
    public string AdTestAppId { get; set; } = "a5e19d7c2b03af";
    public string AdTestPlacementId { get; set; } = "b0e7a59d2c14f3";

    /// <summary>Typing this into the table chat turns on developer mode. Empty: disabled.</summary>
    public string DeveloperPhrase { get; set; } = "";

    public string MessengerAppId { get; set; } = "wx0000000000000000";

    /// <summary>The 8-byte initialisation vector for the short texts that the host stores encrypted.</summary>
    [Length(8, 8)]
    public byte[] CipherVector { get; set; } = new byte[8];

    [Length(8, 8)]
    public string CipherKey { get; set; } = "plovbeni";
}
