namespace Lumora.Engine;

/// <summary>
/// A server in the same process, asked without ports: <c>stage.Single&lt;Web&gt;().Server = …</c>. It may call back from any thread, whenever it likes.
/// </summary>
public interface IWebServer
{
    /// <summary>Takes a request; false sends it to the web.</summary>
    bool Ask(WebRequest request, Action<WebAnswer> answered);

    /// <summary>Opens a line to an address; null when nothing listens there.</summary>
    IWebPeer? Connect(string address, Action<byte[]> received, Action<int, string> closed);
}

/// <summary>The server's end of a line.</summary>
public interface IWebPeer
{
    /// <summary>False for a server that takes the connection and never says that it stands.</summary>
    bool Opens => true;

    void Receive(byte[] frame);

    /// <summary>The client has gone.</summary>
    void Close();
}
