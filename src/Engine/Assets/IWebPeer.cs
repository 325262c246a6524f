namespace Lumora.Engine;

/// <summary>The server's end of an in-process socket.</summary>
public interface IWebPeer
{
    /// <summary>False simulates a server that accepts the connection but never completes the handshake.</summary>
    bool Opens => true;

    void Receive(byte[] frame);

    /// <summary>Tells the server that the client has disconnected.</summary>
    void Close();
}
