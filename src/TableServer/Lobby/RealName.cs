using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>The real-name check and its reward. Only the ID number's format is checked, and neither the name nor the number is stored.</summary>
sealed class RealName(AccountStore accounts, Configurations configurations, Cashier cashier) : IFeature
{
    const int Coins = 5000,
        WrongData = 2543;

    /// <summary>The state of an account that has passed the check, as a new one has by itself.</summary>
    const int Verified = 2;

    /// <summary>The states of the reward.</summary>
    const int Due = 0,
        Claimed = 1;

    /// <summary>The account notes that hold these states.</summary>
    const string StateNote = "verifyState",
        RewardNote = "realNameReward";

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/user-id-card/check", request => Paths.Ok(Info(request.Player!)), forGuests: true);
        paths.On("vmr/user-id-card/bind2", Bind);
        paths.On("vmr/user-id-card/award", Claim);
    }

    /// <summary>Whether the account has passed the check, as the client knows it.</summary>
    public static int StateOf(Account player) => player.Note(StateNote, Verified);

    static JsonObject Info(Account player) =>
        new()
        {
            ["verifyState"] = StateOf(player),
            ["awardState"] = player.Note(RewardNote, Claimed),
            ["idCardAward"] = $"{Cashier.Coins}:{Coins}",
            ["idCardPop"] = 0,
        };

    JsonNode Bind(WebRequest request)
    {
        var (number, name) = (request["idcard"], request["name"].Trim());
        if (name.Length is < 2 or > 30 || !IsIdentityNumber(number))
            return Paths.Refuse(WrongData);
        accounts.SetNote(request.Uid, StateNote, Verified);
        // Only the first binding of an account earns the reward.
        if (request.Player!.Notes[RewardNote] is null)
            accounts.SetNote(request.Uid, RewardNote, Due);
        return Paths.Ok(new JsonObject { ["verifyState"] = Verified });
    }

    JsonNode Claim(WebRequest request)
    {
        if (StateOf(request.Player!) != Verified || request.Player!.Note(RewardNote, Claimed) != Due)
            return Paths.Refuse();
        accounts.SetNote(request.Uid, RewardNote, Claimed);
        cashier.Give(request.Uid, Cashier.Coins, Coins, "real name");
        return Paths.Ok(
            new JsonObject
            {
                ["ret"] = 0,
                ["awards"] = new JsonArray(new JsonObject { [$"{Cashier.Coins}"] = Coins }),
                ["userInfo"] = Answers.UserInfo(accounts.Find(request.Uid)!, configurations),
            }
        );
    }

    /// <summary>Validates a Chinese ID number: seventeen digits and their check character.</summary>
    static bool IsIdentityNumber(string number)
    {
        int[] weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2];
        return number.Length == 18
            && number[..17].All(char.IsAsciiDigit)
            && "10X98765432"[weights.Select((weight, i) => weight * (number[i] - '0')).Sum() % 11] == char.ToUpperInvariant(number[17]);
    }
}
