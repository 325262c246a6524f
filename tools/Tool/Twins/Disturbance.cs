namespace Lumora.Tool.Twins;

/// <summary>Something that happens to a game from outside, after which it must go on as if nothing had happened.</summary>
/// <param name="Length">Seconds from the beginning to the end.</param>
/// <param name="Rest">Seconds after which no trace of it may be left.</param>
/// <param name="Holds">The player cannot do anything meanwhile.</param>
sealed record Disturbance(string Name, float Length, float Rest, bool Holds, Action<BoxedGame> Begin, Action<BoxedGame>? End = null)
{
    const float SlowFrame = .25f;

    public static readonly IReadOnlyList<Disturbance> All =
    [
        new("minimise", .3f, 4, true, game => game.Minimise(true), game => game.Minimise(false)),
        new(
            "line",
            1,
            8,
            false,
            game => game.PullLever("""{"lever":"silence","on":true}"""),
            game => game.PullLever("""{"lever":"close"}""")
        ),
        new("restart", 0, 12, true, game => game.Restart()),
        new("resize", .5f, 2, true, game => game.Resize(960, 720), game => game.Resize(1280, 720)),
        new("slow", 3, 4, false, game => game.ShortestFrame = SlowFrame, game => game.ShortestFrame = 0),
    ];

    public static Disturbance Named(string name) =>
        All.FirstOrDefault(each => each.Name == name)
        ?? ExtraPress.Named(name)
        ?? throw new ArgumentException($"\"{name}\" is none of {string.Join(", ", All.Select(each => each.Name))}.");

    /// <summary>Nobody resizes a window, say, while he clicks.</summary>
    public static bool MayStrike(BoxedGame game) => !game.Input.PrimaryHeld && game.Input.Idle && !game.IsFollowing;

    /// <summary>Lets it happen to the game in so many seconds, whatever the script does then.</summary>
    public void Strike(BoxedGame game, float seconds)
    {
        // In the frame that is nearest: one later, what was to be pressed may have gone.
        var (due, left) = (game.Played + seconds - game.FrameTime / 2, Length);
        game.Passed += AwaitBegin;

        void AwaitBegin(float passed)
        {
            if (game.Played < due || !MayStrike(game))
                return;
            game.Passed -= AwaitBegin;
            Begin(game);
            if (End != null)
                game.Passed += AwaitEnd;
            if (!Holds)
                return;
            while (left > 0)
                game.Frame(game.FrameTime);
            game.Frame(game.FrameTime);
        }

        void AwaitEnd(float passed)
        {
            if ((left -= passed) > 0)
                return;
            game.Passed -= AwaitEnd;
            End!(game);
        }
    }
}
