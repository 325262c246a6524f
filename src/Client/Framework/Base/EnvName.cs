namespace Lumora.Client.Framework;

/// <summary>The environments that the game can be set to, each with a server of its own.</summary>
public static class EnvName
{
    public const string Prod = "prod",
        GameOuter = "gameouter",
        LocalHost = "localhost";

    /// <summary>A developer's test server in the local network.</summary>
    public const string Velmorin = "velmorin";
}
