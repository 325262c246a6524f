namespace Lumora.Client.Framework;

public static class EnvName
{
    public const string Prod = "prod",
        GameOuter = "gameouter",
        LocalHost = "localhost",
        Velmorin = "velmorin";
}
