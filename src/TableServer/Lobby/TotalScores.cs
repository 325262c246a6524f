/*
 * Keeps an expiry time for each unlocked date in one account note. Unlock edits a copy of the
 * note, stores it, and answers through Info, which turns each time into a yes or no.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>A day's total score, which the records window shows for some hours after a video.</summary>
sealed class TotalScores(AccountStore accounts) : IFeature
{
    /// <summary>The account note with the days that were unlocked, and until when.</summary>
    const string Note = "seenTotals";

    /// <summary>
    /// Unlocking a 21st date drops the one whose unlocking lies furthest back.
    /// </summary>
    const int MostDates = 20;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/video-record/get-info", request => Info(request.Player!), forGuests: true);
        paths.On("vmr/video-record/watch-video", Unlock, forGuests: true);
    }

    JsonNode Unlock(WebRequest request)
    {
        var seen = request.Player!.Notes[Note]?.DeepClone().AsObject() ?? [];
        if (request["date"].Length is > 0 and <= 12)
        {
            // Assigning to an existing key would keep its old place; removing it first moves the
            // date to the end, so index 0 stays the oldest unlock.
            seen.Remove(request["date"]);
            // The client sends seconds and the clock counts milliseconds: 3600 becomes 3,600,000.
            seen[request["date"]] = accounts.Now + request.Number("expire") * 1000;
        }
        if (seen.Count > MostDates)
            seen.RemoveAt(0);
        accounts.SetNote(request.Uid, Note, seen);
        return Info(accounts.Find(request.Uid)!);
    }

    JsonObject Info(Account player)
    {
        // Expired dates remain in the note and are reported as false.
        var seen = player.Notes[Note] as JsonObject ?? [];
        return Paths.Ok(
            new JsonObject
            {
                ["videoRecordInfo"] = new JsonObject
                {
                    ["datePermission"] = new JsonObject(
                        seen.Select(date => KeyValuePair.Create(date.Key, (JsonNode?)((long)date.Value! > accounts.Now)))
                    ),
                },
            }
        );
    }
}
