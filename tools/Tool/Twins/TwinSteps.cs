using System.Globalization;
using System.Numerics;
using Lumora.Client.Login;
using Lumora.Tool.Scripts;

namespace Lumora.Tool.Twins;

/// <summary>The steps of a road: where it may be disturbed, and where both games must look the same.</summary>
sealed class TwinSteps(ScriptClient client)
{
    const int Looks = 10;

    readonly ScriptRun run = client.Run;

    /// <summary>Set while <see cref="TwinRun"/> plays, which decides itself what happens.</summary>
    public TwinRun? Twin { get; set; }

    [Step(
        "disturb KIND… [SECONDS]",
        "from here on ./tool twins disturbs the game in these ways. With SECONDS the first one happens\n"
            + "that much later, also in ./tool drive"
    )]
    void Disturb(string rest)
    {
        var words = rest.Split(' ');
        float? seconds = float.TryParse(words[^1], CultureInfo.InvariantCulture, out var number) ? number : null;
        var kinds = (seconds == null ? words : words[..^1]).Select(Disturbance.Named).ToList();
        if (Twin != null)
            Twin.Begin(client.Game, kinds, seconds);
        else if (seconds != null)
            kinds[0].Strike(client.Game, seconds.Value);
    }

    [Step("compare", "looks at all clients for two seconds: ./tool twins compares what it sees")]
    void Compare(string _)
    {
        var seen = new Appearance();
        // What lies under the pointer looks different.
        foreach (var player in run.Clients)
            player.Game.Input.MoveTo(Vector2.One);
        for (var i = 0; i < Looks; i++)
        {
            client.Do("advance 0.23");
            seen.NextMoment();
            foreach (var player in run.Clients)
                player.Game.AsCurrent(() =>
                {
                    seen.Add(player.Name);
                    if (player.Game.Accounts.Find(GameContext.Uid) is { } account)
                        seen.Add(
                            $"{player.Name} in the server's books",
                            $"coins {account.Coin} beans {account.Bean} tickets {account.Ticket} diamonds {account.Diamond}, at stake {player.Game.IsAtStake(account.Uid)}"
                        );
                });
        }
        Twin?.Compare(client.Game, seen);
    }
}
