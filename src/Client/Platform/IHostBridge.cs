namespace Lumora.Client.Platform;

/// <summary>The host program that runs the game. Asynchronous answers arrive through <see cref="MainController.ReceiveJava"/>.</summary>
public interface IHostBridge
{
    /// <param name="json">{"type": the command, "param": a text or an object}</param>
    string Command(string json);

    /// <summary>Reads a file shipped with the program; null if it is missing.</summary>
    byte[]? LoadFile(string path);
}
