namespace Lumora.Client.Lobby;

/// <summary>One option of the room-creation form. Not built yet.</summary>
public abstract class CreateRoomConfig
{
    public abstract string GetSourceKey();
    public abstract int GetValue();
    public abstract void SetConfigValue(
        Bean_Stage_HomeCreate_Basic_Rule ruleConfig,
        Dictionary<int, int> fanConfig,
        JsonObject saveRuleConfig
    );
}
