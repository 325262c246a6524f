/*
 * Answers signed-in players, guests included, about their own profile and about the statistics of
 * any player they may see. The router runs each handler in a transaction, so a note stored by the
 * set path is lost again if that handler throws. The profile path reads just the asker's account,
 * while score-info takes another player's number and therefore asks MaySee before it reads the
 * history. The set path and score-info share the account note "seeMyRecord": one writes it, the
 * other reports it.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Lobby;
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.TableServer.Web;

/// <summary>HTTP paths for the player's own profile and any player's statistics.</summary>
sealed class PlayerPaths(AccountStore accounts, RoundHistory history, Configurations configurations, Tables tables) : IFeature
{
    /// <summary>
    /// Covers both an unknown number and a player hidden from a guest, so the guest cannot tell
    /// which of the two it was.
    /// </summary>
    const int NoSuchPlayer = 1200;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On(
            "vmr/user/profile",
            request => Paths.Ok(hooks.CompletePlayerRecord(request.Player!, Record(request.Player!))),
            forGuests: true
        );
        paths.On("vmr/score/score-info", ScoreInfo, forGuests: true);
        paths.On(
            "vmr/score/set-see-my-record",
            request =>
            {
                // A missing or unreadable "see" counts as 0, so such a request stores 0 rather
                // than being refused.
                accounts.SetNote(request.Uid, "seeMyRecord", (int)request.Number("see"));
                return Paths.Ok(new JsonObject { ["see"] = request.Number("see") });
            },
            forGuests: true
        );
    }

    /// <summary>
    /// Holds the bag, the charges and the beans, so it is built for the asker alone; others get
    /// Answers.PublicInfo.
    /// </summary>
    JsonObject Record(Account account) =>
        new()
        {
            ["userInfo"] = Answers.UserInfo(account, configurations),
            ["profileInfo"] = Answers.ProfileInfo(account),
            ["chargeInfo"] = Answers.ChargeInfo(account),
            ["userBag"] = Answers.UserBag(account),
            ["bean"] = account.Bean,
        };

    /// <summary>A guest sees the players at his table.</summary>
    bool MaySee(WebRequest request, long shown) =>
        request.Entrance != Entrance.Guests || request.Uid == shown || tables.HasPlayedWith(request.Uid, shown);

    JsonNode ScoreInfo(WebRequest request)
    {
        if (accounts.Find(request.Number("scoreUid")) is not { } shown || !MaySee(request, shown.Uid))
            return Paths.Refuse(NoSuchPlayer);
        // Any other "deskType", also a missing one that reads as 0, falls back to coin rooms
        // unless it equals the friend rooms' number.
        var kind = request.Number("deskType") == (int)RoomKind.Friend ? RoomKind.Friend : RoomKind.Coin;
        var scores = history.Scores(shown.Uid).Where(score => score.HomeType == (int)kind).ToList();
        // Among best multiples of 8, 24 and 0 this picks 24, and "bigWinInfo" then begins with
        // "24,". When the highest is 0, that text stays empty. On a tie the earlier score wins.
        var best = scores.MaxBy(score => score.BestMultiple);
        var answer = Paths.Ok(
            new JsonObject
            {
                ["userInfo"] = Answers.PublicInfo(shown),
                ["scoreInfo"] = new JsonArray(
                    scores
                        .Select(score =>
                            (JsonNode?)
                                new JsonObject
                                {
                                    ["uid"] = shown.Uid,
                                    ["deskType"] = score.HomeType,
                                    ["category"] = score.Category,
                                    ["roundCount"] = score.Rounds,
                                    ["winCount"] = score.Wins,
                                    ["loseCount"] = score.Losses,
                                    ["maxFan"] = score.BestMultiple,
                                    ["fanId"] = score.BestFan,
                                    ["ghost"] = score.Ghosts,
                                    ["winCard"] = score.WinTile,
                                    ["cardList"] = score.Hand,
                                }
                        )
                        .ToArray()
                ),
                ["canModifyNickname"] = Profile.MayChange(shown, Profile.NameMonth, accounts) ? 1 : 0,
                ["canModifyHeader"] = Profile.MayChange(shown, Profile.PortraitMonth, accounts) ? 1 : 0,
                ["seeMyRecord"] = shown.Note("seeMyRecord", 1),
                ["bigWinInfo"] = best is { BestMultiple: > 0 }
                    ? string.Create(CultureInfo.InvariantCulture, $"{best.BestMultiple},{best.BestFan},{Pattern.Find(best.BestFan)?.Name}")
                    : "",
            }
        );
        // Stands beside "code" and "data" at the top of the answer, so it can be added only after
        // Paths.Ok has wrapped the data.
        answer["time"] = 0;
        return answer;
    }
}
