using System.Text.Json.Nodes;

namespace Lumora.TableServer.Accounts;

/// <summary>A snapshot of a player's account.</summary>
/// <param name="Created">Unix milliseconds.</param>
/// <param name="Notes">Per-player data of individual features, each under its own key.</param>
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
    internal const string RechargedNote = "recharged",
        PlayedNote = "played",
        LastGameNote = "lastGame",
        DressNote = "dress";

    /// <summary>The account's owner had it deleted. The empty row stays, see <see cref="AccountStore.Delete"/>.</summary>
    public bool IsDeleted => Note(AccountStore.DeletedNote, false);

    /// <summary>The dress-up item around the avatar.</summary>
    public int Frame => (int?)Notes[DressNote]?["av"] ?? Persona.NoFrame;

    /// <summary>Only the player himself may see his matches.</summary>
    public bool HidesRecords => Note("seeMyRecord", 1) != 1;

    /// <summary>All that the player has ever paid, in yuan.</summary>
    public int Recharged => Note(RechargedNote, 0);

    public int LastGame => (int?)Notes[LastGameNote] ?? 0;

    public T Note<T>(string key, T otherwise) => Notes[key] is JsonValue value && value.TryGetValue<T>(out var found) ? found : otherwise;
}
