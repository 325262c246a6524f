/*
 * Answers the lottery's requests out of Draws and Configurations and keeps no state of its own.
 * Register binds the paths; SignUp and Describe enter the player, while Winners and OwnPrizes only
 * read. Handlers that list prizes fetch the current period and pass it to Prize, which reports
 * unclaimed prizes of earlier periods as expired. PrizeCodes and PrizeClaims move a prize on to
 * checked and claimed, and reuse the constants declared here.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Carnival;

/// <summary>The weekly lottery's HTTP paths: sign-up, the current period, the winners and the player's own prizes.</summary>
sealed class Lottery(Draws draws, Configurations configurations) : IFeature
{
    public const string Awards = "festival_award_config";
    public const int NoCarnival = 5204;

    /// <summary>Tells the client that the result of a draw waits for the player.</summary>
    public const string News = "has_news";

    const int AlreadyEntered = 1202,
        UnknownInvitation = 5201,
        EntryClosed = 5206;
    const int WinnersPage = 20,
        OwnPage = 30;

    public bool IsOpen => configurations.IsOpen("carnival");

    /// <summary>
    /// Opening is checked per request, so the paths stay registered while the carnival is closed.
    /// The two record lists and the draw's progress are answered even then.
    /// </summary>
    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/festiva/get", request => IsOpen ? Describe(request.Uid) : Paths.Refuse(NoCarnival));
        paths.On("vmr/festiva/sign", SignUp);
        // Turns true half an hour after the draw starts, at 20:30 on Friday in UTC+8, while the
        // period's draw_end is 21:00.
        paths.On("vmr/festiva/draw-done", _ => Paths.Ok(new JsonObject { ["done"] = draws.Now >= draws.CurrentPeriod().DrawDone }));
        paths.On("vmr/festiva/award-records", Winners);
        paths.On("vmr/festiva/my-award-records", OwnPrizes);
        // The task's progress is pushed at the table; the client reads nothing of this answer.
        paths.On("vmr/festiva/festival-game-info", _ => IsOpen ? Paths.Ok() : Paths.Refuse(NoCarnival));
    }

    [Lever("carnival-prize award", "makes the player a winner of this prize in the current draw")]
    void Rig(LeverCommand command) => draws.Rig(command.Uid, command.Number("award"));

    /// <summary>Enters the player into the current draw. This server issues no invitation codes, so any code is unknown.</summary>
    JsonObject SignUp(WebRequest request)
    {
        if (!IsOpen)
            return Paths.Refuse(NoCarnival);
        // Comes before the code check, so a player who has entered gets this answer whatever code
        // is sent.
        if (draws.HasEntered(request.Uid))
            return Paths.Refuse(AlreadyEntered);
        if (request["code"].Length > 0)
            return Paths.Refuse(UnknownInvitation);
        // The start itself is already too late: at exactly 20:00 on Friday the entry is refused.
        if (draws.Now >= draws.CurrentPeriod().DrawStart)
            return Paths.Refuse(EntryClosed);
        draws.Enter(request.Uid);
        return Paths.Ok(new JsonObject { ["ret"] = 0 });
    }

    /// <summary>Describes the current period. The client requests this in the lobby, which also enters the player into the draw.</summary>
    JsonObject Describe(long uid)
    {
        draws.Enter(uid);
        var period = draws.CurrentPeriod();
        var levels = draws
            .LevelsOf(period.Fid)
            .Select(level => new JsonObject
            {
                ["id"] = level.Award,
                ["lv"] = level.Level,
                ["count"] = level.Count,
            });
        var cfg = new JsonObject
        {
            ["fid"] = period.Fid,
            ["time_start"] = period.Start,
            ["time_end"] = period.End,
            ["live_start"] = period.LiveStart,
            ["live_end"] = period.DrawEnd,
            ["draw_start"] = period.DrawStart,
            ["draw_end"] = period.DrawEnd,
            ["client_refresh_hz"] = 5,
            ["award_config"] = new JsonArray([.. levels]),
        };
        // The award rows are parsed anew from their text for each answer, because a JsonNode can
        // have only one parent and the rows already belong to Configurations. The text also has
        // "{server}" replaced.
        return Paths.Ok(
            new JsonObject
            {
                ["cfg"] = cfg,
                ["award_items"] = JsonNode.Parse(configurations.Text(Awards)),
                [News] = draws.HasNews(uid),
            }
        );
    }

    JsonObject Winners(WebRequest request)
    {
        var current = draws.CurrentPeriod();
        // Clamped before the cast, so a number outside the range of int cannot wrap round to
        // another period.
        var fid = (int)Math.Clamp(request.Number("fid"), 0, int.MaxValue);
        var prizes = draws.PrizesOf(fid);
        // A start past the end gives an empty page instead of an error. With 45 prizes and fs 40,
        // the page holds 5 and curIndex becomes 45, equal to totalNum.
        var from = (int)Math.Clamp(request.Number("fs"), 0, prizes.Count);
        var page = prizes.Skip(from).Take(WinnersPage).Select(prize => prize.ForAnybody(current)).ToList();
        // Uses the stored status, not StatusIn, so an expired big prize counts as not claimed. A
        // lookup yields an empty sequence for a missing key, so either group may be absent.
        var big = prizes.Where(prize => prize.IsBig()).ToLookup(prize => prize.Status == PrizeStatus.Claimed);
        // The page carries public fields only. The phone number and address go out solely in
        // my_check_record, which is matched to the requesting player and is null without a prize.
        return Paths.Ok(
            new JsonObject
            {
                ["fid"] = fid,
                ["records"] = new JsonArray([.. page]),
                ["curIndex"] = from + page.Count,
                ["totalNum"] = prizes.Count,
                ["my_check_record"] = prizes.Find(prize => prize.Uid == request.Uid)?.ForWinner(current),
                ["award_got_info"] = Counts(big[true]),
                ["award_not_got_info"] = Counts(big[false]),
            }
        );
    }

    /// <summary>
    /// Maps each award id to its number of prizes: awards 7, 7 and 9 give {"7": 2, "9": 1}. No
    /// prizes give an empty object.
    /// </summary>
    static JsonObject Counts(IEnumerable<Prize> prizes) =>
        new(prizes.CountBy(prize => prize.Award).Select(count => KeyValuePair.Create($"{count.Key}", (JsonNode?)count.Value)));

    /// <summary>A prize of the current period counts once its code has been checked.</summary>
    JsonObject OwnPrizes(WebRequest request)
    {
        var current = draws.CurrentPeriod();
        // An older prize that was never checked has turned from Drawn to Expired, so it is listed.
        // Filtering comes before paging, so fs and totalNum count visible prizes only.
        var prizes = draws.WonBy(request.Uid).Where(prize => prize.StatusIn(current) != PrizeStatus.Drawn).ToList();
        var from = (int)Math.Clamp(request.Number("fs"), 0, prizes.Count);
        return Paths.Ok(
            new JsonObject
            {
                ["fs"] = from,
                ["records"] = new JsonArray([.. prizes.Skip(from).Take(OwnPage).Select(prize => prize.ForWinner(current))]),
                ["totalNum"] = prizes.Count,
            }
        );
    }
}
