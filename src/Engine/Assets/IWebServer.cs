namespace Lumora.Engine;

/// <summary>
/// An in-process server that replaces the network: <c>stage.Single&lt;Web&gt;().Server = …</c>. It may call back from any thread at any
/// time.
/// </summary>
public interface IWebServer
{
    /// <summary>Handles a request; returning false sends it to the network instead.</summary>
    bool Ask(WebRequest request, Action<WebAnswer> answered);

    /// <summary>Opens a socket to an address; null when nothing listens there.</summary>
    IWebPeer? Connect(string address, Action<byte[]> received, Action<int, string> closed);
}
