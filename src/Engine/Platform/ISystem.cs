namespace Lumora.Engine.Platform;

public interface ISystem
{
    /// <summary>Copies a text for other programs.</summary>
    string Clipboard { set; }

    /// <summary>
    /// Hands over the text that the player has copied, or an empty one. It may come some frames later: another program has to give it.
    /// </summary>
    void ReadClipboard(Action<string> read);
    bool NetworkReachable { get; }

    /// <summary>The connection is a mobile data one, not a local network.</summary>
    bool OnMobileData { get; }

    /// <summary>0 to 1, or below 0 where there is no battery.</summary>
    float Battery { get; }
    bool Charging { get; }
    string Model { get; }
    string Processor => "";
    int ProcessorMegahertz => 0;
    string OperatingSystem { get; }
    bool Focused { get; }

    /// <summary>Nothing of the window can be seen; the game runs on.</summary>
    bool Minimised { get; }
    void OpenUrl(string url);
    void Quit();

    /// <summary>Ends the game and starts it again.</summary>
    void Restart();
    DateTimeOffset Now { get; }
}
