/*
 * Hands out the first row of the form's configuration and takes evaluations against its daily
 * limit. Commit checks the stars, then the day's counter, and only then appends to the player's
 * stored list.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>Serves the feedback form and stores each player's latest evaluations, a few a day.</summary>
sealed class Feedback(AccountStore accounts, Database database, Configurations configurations, DailyCounters days) : IFeature
{
    const string Form = "feedback_form";
    const int LimitReached = 1610,
        MostKept = 30;

    readonly AccountState<List<Evaluation>> evaluations = database.AccountState<List<Evaluation>>("feedback");

    public sealed record Evaluation(long Time, int Stars, string Remarks, string Text, string Contact);

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        configurations.Load(Form);
        // Cloned because a JsonNode can have only one parent, and the configuration keeps its own.
        paths.On("vmr/game/evaluate-config", _ => Paths.Ok(new JsonObject { ["evaluateConfig"] = configurations[Form][0]!.DeepClone() }));
        paths.On("vmr/game/evaluate-commit", Commit);
    }

    JsonNode Commit(WebRequest request)
    {
        if (request.Number("star") is not (>= 1 and <= 5 and var stars))
            return Paths.Refuse();
        // Read before Use increments the counter, so it includes this evaluation: after two today
        // it is 3.
        var count = days.Count(request.Player!, "feedback") + 1;
        // Use both checks and counts, so it comes after the star check: a refused rating costs no
        // attempt.
        if (!days.Use(request.Player!, "feedback", (int)configurations[Form][0]!["dailyCount"]!))
            return Paths.Refuse(LimitReached, "今天的评价次数已经用完，明天再来吧");
        var now = accounts.Now / 1000;
        var sent = new Evaluation(now, (int)stars, Field("ids", 40), Field("content", 500), Field("wechatId", 100));
        // The oldest drop out first: with 30 stored, the next one pushes out the first.
        evaluations.Set(request.Uid, [.. evaluations.Get(request.Uid).Append(sent).TakeLast(MostKept)]);
        return Paths.Ok(
            new JsonObject
            {
                ["userProfileModel"] = new JsonObject { ["evaluateCount"] = count, ["evaluateTime"] = now },
            }
        );

        // The form has room for 200 signs and for 40, but a sign may consist of several runes.
        string Field(string name, int longest) => string.Concat(request[name].EnumerateRunes().Take(longest));
    }
}
