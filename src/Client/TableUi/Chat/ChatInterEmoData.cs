namespace Lumora.Client.TableUi;

/// <summary>An emotion that can be thrown at a player, with its price for one count.</summary>
public sealed class ChatInterEmoData(JsonNode entry)
{
    /// <summary>Ids start above this; up to <see cref="LastFrameId"/> they play frames, beyond it a figure.</summary>
    public const int BaseId = 300,
        LastFrameId = 310;

    /// <summary>How many fly in a burst.</summary>
    public const int Burst = 5;

    public readonly int id = entry.Int("id"),
        num = entry.Int("num"),
        Jiage = entry.Int("Jiage"),
        sort = entry.Int("sort");

    /// <summary>0: for everybody; 1: for members only.</summary>
    public readonly int hy = entry.Int("hy");
    public readonly string emotion = entry.Text("emotion"),
        dragon = entry.Text("dragon");

    /// <summary>The prices of a single throw and of a burst; set by <see cref="Offered"/>.</summary>
    public int Jiage1,
        Jiage5;

    public static List<ChatInterEmoData> ListFrom(string config) =>
        [.. Json.Parse(config).Items("data").Select(row => new ChatInterEmoData(row))];

    /// <summary>What the player's card offers, in display order.</summary>
    public static List<ChatInterEmoData> Offered(string config, bool isMember)
    {
        var listed = ListFrom(config).FindAll(item => item.sort > 0);
        var singles = listed.FindAll(item => item.num == 1 && (item.hy == 0 || item.hy == 1 && isMember));
        foreach (var item in singles)
        {
            item.Jiage1 = item.Jiage;
            // A burst costs one diamond for each that flies.
            item.Jiage5 = listed.Exists(other => other.id == item.id && other.num == Burst) ? Burst : 0;
        }
        return [.. singles.OrderBy(item => item.sort)];
    }
}
