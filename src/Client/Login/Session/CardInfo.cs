/*
 * Holds a period and its player's id, filled from a server's JSON node.
 */
namespace Lumora.Client.Login;

/// <summary>Expiry time of the paid location check.</summary>
public sealed class CardInfo
{
    public int beginTime,
        endTime,
        uid;

    public void SetCardInfoFromServerData(JsonNode? node)
    {
        // Anything but a JSON object, null included, leaves the earlier values standing.
        if (node is JsonObject)
        {
            beginTime = node.Int("beginTime");
            endTime = node.Int("endTime");
            uid = node.Int("uid");
        }
    }
}
