namespace Lumora.Engine;

public enum WebFault
{
    None,

    /// <summary>No answer came: no network, no such host, a broken connection.</summary>
    Network,
    TimedOut,

    /// <summary>The server answered with a redirect or a status of 400 or more.</summary>
    Http,
    Aborted,
}
