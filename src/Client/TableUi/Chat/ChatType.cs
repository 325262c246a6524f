namespace Lumora.Client.TableUi;

/// <summary>Not built yet.</summary>
public enum ChatType
{
    None,
    ChatTypeText,
    ChatTypeEmotion,
    ChatTypeInteractionEmotion,
    ChatTypeInput,
    ChatTypePrayEmotion,
}
