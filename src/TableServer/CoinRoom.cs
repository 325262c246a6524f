using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer;

/// <summary>The configuration of one kind of coin room, identified by its server id.</summary>
/// <param name="Record">The whole row of "home_config".</param>
/// <param name="Rule">The row of "gold_rule_config", for the types that have one.</param>
public sealed record CoinRoom(
    int ServerId,
    int Category,
    int Level,
    long BasePoint,
    long Cost,
    long MinCoins,
    long MaxCoins,
    int PlayerNum,
    bool Locked,
    JsonObject Record,
    JsonObject? Rule
)
{
    /// <summary>What its tables play.</summary>
    public GameRules Rules => GameRules.ForCoin(Category, Record, Rule);

    /// <summary>The currency at stake.</summary>
    public Currency Currency => GameRules.UsesBeans((GameType)Category) ? Currency.Bean : Currency.Coin;

    /// <summary>Nobody loses coins here; the house pays.</summary>
    public bool SureWin => ServerId == SureWinRoom.ServerId;

    public bool Admits(long balance) => balance >= MinCoins && (MaxCoins == 0 || balance <= MaxCoins);
}
