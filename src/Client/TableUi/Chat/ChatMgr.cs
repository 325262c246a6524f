namespace Lumora.Client.TableUi;

/// <summary>Loads and keeps the quick phrases, the emotions and the emotions that can be thrown.</summary>
public sealed class ChatMgr : Singleton<ChatMgr>
{
    /// <summary>Milliseconds between two throws.</summary>
    public const long ThrowCooldown = 3000;

    /// <summary>The key of the text in the chat's field. It is sent once the server has returned it.</summary>
    public const string Draft = "chat";

    const int WithdrawnEmotion = 208;

    /// <summary>What an emotion's "hy" says: a moving one, one that is not shown at the table, or a still picture.</summary>
    public const int Moving = 0,
        Hidden = 1,
        Still = 2;

    /// <summary>When the player last threw an emotion, in Unix milliseconds.</summary>
    public long LastThrow;

    IReadOnlyList<JsonNode>? quickText,
        quickEmotion;
    List<ChatInterEmoData> interactEmotion = [];

    public long CooldownLeft => Math.Clamp(LastThrow + ThrowCooldown - GameUtils.GetTimestamp(), 0, ThrowCooldown);

    /// <summary>Reads the three built-in files, then calls back.</summary>
    public void OnGetConfig(Action<IReadOnlyDictionary<string, string>> configRes) =>
        ConfigCenter.Instance.GetConfigByNameList(
            [ConfigConst.ChatEmotionConfig, ConfigConst.ChatTextConfig, ConfigConst.InteractEmotionNewConfig],
            texts =>
            {
                if (texts.TryGetValue(ConfigConst.ChatEmotionConfig, out var emotions))
                    quickEmotion = [.. Json.Parse(emotions).Items("data").Where(entry => entry.Int("id") != WithdrawnEmotion)];
                if (texts.TryGetValue(ConfigConst.ChatTextConfig, out var phrases))
                    quickText = Json.Parse(phrases).Items("data");
                if (texts.TryGetValue(ConfigConst.InteractEmotionNewConfig, out var thrown))
                    interactEmotion = ChatInterEmoData.ListFrom(thrown);
                configRes(texts);
            },
            true
        );

    public IReadOnlyList<JsonNode>? GetQuickText() => quickText;

    public IReadOnlyList<JsonNode>? GetQuickEmotion() => quickEmotion;

    [CalledByPatches]
    public List<ChatInterEmoData> GetInteractionEmotion() => interactEmotion;

    public JsonNode? GetChatItem(int id) => quickText?.FirstOrDefault(entry => entry.Int("id") == id);

    public JsonNode? GetEmotionItem(int id) => quickEmotion?.FirstOrDefault(entry => entry.Int("id") == id);

    public ChatInterEmoData? GetInteractionEmotionItem(int id, int num) => interactEmotion.Find(item => item.id == id && item.num == num);

    /// <summary>Hands a message to the table logic, which applies the rate limit and sends it.</summary>
    /// <param name="values">Its type and id; then, where it has them, the player it is for, how often, and the typed text.</param>
    public static void Say(params object?[] values) => App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.Chat, values);
}
