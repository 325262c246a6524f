using System.Text.Json.Nodes;

namespace Lumora.TableServer.Accounts;

/// <summary>A player's account as it stood when it was read.</summary>
/// <param name="Created">Unix milliseconds.</param>
/// <param name="Notes">What single features remember about the player, by their own keys.</param>
public sealed record Account(
    long Uid,
    string Nickname,
    string Avatar,
    int Sex,
    bool IsRobot,
    long Coin,
    long Bean,
    long Diamond,
    long Ticket,
    long Created,
    long LastLogin,
    int ActiveDays,
    JsonObject Notes
)
{
    public int LastGame => (int?)Notes["lastGame"] ?? 0;

    public T Note<T>(string key, T otherwise) => Notes[key] is JsonValue value && value.TryGetValue<T>(out var found) ? found : otherwise;
}
