using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.TableServer;

/// <summary>
/// The events that a feature can handle besides its own paths and routes. Any number of features may handle each.
/// Handlers run in a transaction, like those of requests.
/// </summary>
sealed class Hooks(Database database, Gateway gate, Tables tables)
{
    Action<Account, JsonObject>? loginAnswer;
    Action<Account, JsonObject>? playerRecord;
    Action<long>? accountDeletion;

    /// <summary>Adds or overwrites fields in the "data" of a successful login answer.</summary>
    public void OnLoginAnswer(Action<Account, JsonObject> handler) => loginAnswer += handler;

    /// <summary>
    /// Adds or overwrites fields in "userInfo", "profileInfo", "chargeInfo" or "userBag". The handler gets the "data" around
    /// them, for both answers that carry them: the login and "vmr/user/profile".
    /// </summary>
    public void OnPlayerRecord(Action<Account, JsonObject> handler) => playerRecord += handler;

    /// <summary>Runs after each socket login has been answered, reconnections included: the place for pushes after login.</summary>
    public void OnSocketLogin(Action<IPlayerLink> handler) => gate.Entered += player => database.InTransaction(() => handler(player));

    /// <summary>Edits one player's copy of a round's result before it is sent. Only in rooms where coins can be lost.</summary>
    public void OnCoinResult(Action<long, Push_Desk_RoundEndInfo> handler) =>
        tables.AddOffers += (uid, result) => database.InTransaction(() => handler(uid, result));

    /// <summary>Runs after a round with a person in it was paid, announced and stored, in any kind of room. Its seats include robots.</summary>
    public void OnRoundEnd(Action<PlayedRound> handler) => tables.RoundStored += round => database.InTransaction(() => handler(round));

    /// <summary>
    /// Removes what a feature stores about a player whose account is being deleted. Rows with his id in a column "uid" are deleted
    /// without it, and so is his <see cref="AccountState{T}"/>.
    /// </summary>
    public void OnAccountDeletion(Action<long> handler) => accountDeletion += handler;

    /// <summary>Lets the features complete a login answer.</summary>
    public JsonObject CompleteLoginAnswer(Account account, JsonObject data)
    {
        CompletePlayerRecord(account, data);
        loginAnswer?.Invoke(account, data);
        return data;
    }

    /// <summary>Lets the features remove what only they can find.</summary>
    public void DeleteAccount(long uid) => accountDeletion?.Invoke(uid);

    /// <summary>Lets the features complete the player's own record.</summary>
    public JsonObject CompletePlayerRecord(Account account, JsonObject data)
    {
        playerRecord?.Invoke(account, data);
        return data;
    }
}
