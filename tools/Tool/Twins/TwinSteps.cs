/*
 * Carries out the script steps "disturb" and "compare" for the game that plays the script.
 * "disturb" reads the ways and hands them to the TwinGame, which counts its seconds from that
 * call, so it belongs before any "compare". "compare" gathers what all clients show in one
 * Appearance and passes it on. Without a TwinGame, "disturb" strikes at most once by itself, and
 * "compare" only looks.
 */
using System.Globalization;
using System.Numerics;
using Lumora.Client.Login;
using Lumora.Tool.Scripts;

namespace Lumora.Tool.Twins;

/// <summary>The steps that tell when the game may be disturbed, and when it must look as if nothing had happened.</summary>
sealed class TwinSteps(ScriptClient client)
{
    const int Looks = 10;
    const float BetweenLooks = .23f;

    readonly ScriptRun run = client.Run;

    /// <summary>Set while <see cref="TwinGame"/> plays the script.</summary>
    public TwinGame? Game { get; set; }

    [Step(
        "disturb WAY [SECONDS…]…",
        "from here on ./tool twins disturbs the game in these ways: minimise, line, restart, resize, slow.\n"
            + "So does what a player also presses; ./tool pairs names such ways.\n"
            + "./test does so only SECONDS later, and ./tool drive only the first time"
    )]
    void Disturb(string rest)
    {
        var ways = new List<(Disturbance Way, List<float> Moments)>();
        foreach (var word in rest.Split(' '))
            if (!float.TryParse(word, CultureInfo.InvariantCulture, out var moment))
                ways.Add((Disturbance.Named(word), []));
            else if (ways.Count > 0)
                ways[^1].Moments.Add(moment);
            else
                throw new ArgumentException("name the way before its seconds");
        // When no way has seconds, Find returns a default tuple whose Way is null, and nothing
        // strikes.
        if (Game != null)
            Game.Begin(client.Game, ways);
        else if (ways.Find(each => each.Moments.Count > 0) is (not null, _) first)
            first.Way.Strike(client.Game, first.Moments[0]);
    }

    [Step("compare", "looks at all clients for two seconds: ./tool twins compares what it sees")]
    void Compare(string _)
    {
        var seen = new Appearance();
        // What lies under the pointer looks different.
        foreach (var player in run.Clients)
            player.Game.Input.MoveTo(Vector2.One);
        // Time passes before each look, so the moved pointer has taken effect; ten looks span 2.3
        // seconds.
        for (var i = 0; i < Looks; i++)
        {
            client.Do(FormattableString.Invariant($"advance {BetweenLooks}"));
            seen.LookAgain();
            foreach (var player in run.Clients)
                player.Game.AsCurrent(() => Look(player, seen));
        }
        Game?.Compare(client.Game, seen);
    }

    /// <summary>
    /// Must run inside AsCurrent, since GameContext.Uid names no player.
    /// </summary>
    static void Look(ScriptClient player, Appearance seen)
    {
        seen.Add(player.Name);
        if (player.Game.Accounts.Find(GameContext.Uid) is { } account)
            seen.Add(
                $"{player.Name} in the server's books",
                $"coins {account.Coin} beans {account.Bean} tickets {account.Ticket} diamonds {account.Diamond}, at stake {player.Game.IsAtStake(account.Uid)}"
            );
    }
}
