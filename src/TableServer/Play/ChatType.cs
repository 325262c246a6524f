namespace Lumora.TableServer.Play;

/// <summary>What a chat message carries; the values are the protocol's.</summary>
enum ChatType
{
    Phrase = 1,
    Emotion = 2,

    /// <summary>An emotion that is thrown at another player.</summary>
    Thrown = 3,
    Blessing = 5,
}
