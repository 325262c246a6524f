namespace Lumora.TableServer.Web;

/// <summary>How the addresses of a server are written.</summary>
static class PublicAddress
{
    /// <summary>What all HTTP paths of the server begin with.</summary>
    public const string Root = "server1/";

    /// <summary>The address of all HTTP paths.</summary>
    /// <param name="authority">The host with its port.</param>
    public static Uri BaseOf(string authority) => new($"http://{authority}/{Root}");
}
