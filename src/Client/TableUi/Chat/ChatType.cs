namespace Lumora.Client.TableUi;

/// <summary>What a chat message carries: a quick phrase, an emotion, a thrown emotion, typed text or a blessing.</summary>
public enum ChatType
{
    None,
    ChatTypeText,
    ChatTypeEmotion,
    ChatTypeInteractionEmotion,
    ChatTypeInput,
    ChatTypePrayEmotion,
}
