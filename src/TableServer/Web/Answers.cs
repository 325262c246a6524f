using System.Globalization;
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Lobby;

namespace Lumora.TableServer.Web;

/// <summary>
/// Builds the player records that several HTTP answers share. Number types matter: the client rejects an answer with a wrong one.
/// </summary>
static class Answers
{
    /// <summary>The account notes that a profile repeats under the same names.</summary>
    static readonly string[] profileCounters =
    [
        "shareAwardCount",
        "shareAwardTime",
        "videoAwardCount",
        "videoAwardTime",
        "homeVideoNum",
        "lastHomeVideoTime",
        "cgAchieve",
        "commonGuide",
        "commonGuideFinish",
    ];

    public static JsonObject UserInfo(Account account, Configurations configurations)
    {
        var dress = configurations.Login["dress"]!.DeepClone().AsObject();
        foreach (var (slot, item) in account.Notes[Account.DressNote] as JsonObject ?? [])
            dress[slot] = item?.DeepClone();
        return new JsonObject
        {
            ["uid"] = account.Uid,
            ["coin"] = account.Coin,
            ["zshi"] = account.Diamond,
            ["nickname"] = account.Nickname,
            // Without this field the client would clear the avatar.
            ["avtarUrl"] = account.Avatar,
            ["sex"] = account.Sex,
            ["avatarBoder"] = 0,
            ["verifyState"] = RealName.StateOf(account),
            ["createTime"] = Time(account.Created),
            ["dress"] = Configurations.Write(dress),
        };
    }

    /// <summary>What other players may see of an account: never its balances.</summary>
    public static JsonObject PublicInfo(Account account) =>
        new()
        {
            ["uid"] = account.Uid,
            ["nickname"] = account.Nickname,
            ["avtarUrl"] = account.Avatar,
            // The profile reads one, the player card at the table the other.
            ["sex"] = account.Sex,
            ["gender"] = account.Sex,
        };

    public static JsonObject ProfileInfo(Account account)
    {
        var profile = new JsonObject { ["uid"] = account.Uid };
        foreach (var counter in profileCounters)
            profile[counter] = account.Note(counter, 0L);
        return profile;
    }

    public static JsonObject ChargeInfo(Account account) =>
        new()
        {
            ["uid"] = account.Uid,
            ["totalCharged"] = account.Recharged,
            ["frozenCredits"] = 0,
            ["accountStatus"] = 0,
            ["creditsBalance"] = 0,
        };

    public static JsonObject UserBag(Account account) =>
        new()
        {
            ["uid"] = account.Uid,
            ["balance"] = 0,
            ["exCount"] = "",
            ["bag"] = "",
            ["updateTime"] = 0,
            ["ticket"] = account.Ticket,
            ["logstatus"] = 0,
        };

    /// <summary>When each game type was last played; each type once, the times as texts.</summary>
    public static JsonArray LastPlayed(Account account) =>
        new(
            (account.Notes[Account.PlayedNote] as JsonObject ?? [])
                .Select(type =>
                    (JsonNode?)
                        new JsonObject
                        {
                            ["uid"] = account.Uid,
                            ["category"] = int.Parse(type.Key, CultureInfo.InvariantCulture),
                            ["updateTime"] = type.Value!.ToString(),
                        }
                )
                .ToArray()
        );

    /// <summary>Tells what a claim of the welfare windows has given.</summary>
    public static JsonObject Awards(JsonNode awards) =>
        Paths.Ok(new JsonObject { ["active_info"] = new JsonObject { ["awards"] = awards } });

    /// <summary>Formats a time in China Standard Time.</summary>
    public static string Time(long unixMilliseconds) =>
        LocalDay.TimeOf(unixMilliseconds).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
}
