using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>A decision that a player has to make, with its deadline.</summary>
sealed class Question(Ask kind, Seat seat, long until)
{
    public Ask Kind { get; } = kind;
    public Seat Seat { get; } = seat;

    /// <summary>When the server answers for the player, by the clocks of <see cref="Questions"/>; 0 for no time limit.</summary>
    public long Until { get; } = until;

    /// <summary>When it was asked, by the clocks of <see cref="Questions"/>, which votes stop.</summary>
    public long AskedAt { get; set; }

    /// <summary>When it was asked, by the server's time, which each message names.</summary>
    public long AskedAtServerTime { get; set; }

    /// <summary>Asked before the first turn. Who is late there goes on playing himself.</summary>
    public bool IsOfOpening => Kind is Ask.ThreeTiles or Ask.MissingSuit;

    /// <summary>The other player's tile that can be claimed; null for all but claims.</summary>
    public Claimable? Tile { get; init; }

    /// <summary>The offered actions, not including pass.</summary>
    public IReadOnlyList<Act> Offers { get; init; } = [];

    /// <summary>The value of winning now; null when no win is offered.</summary>
    public Verdict? Win { get; init; }

    /// <summary>The tile that completes the hand where a win is offered.</summary>
    public Piece WinningTile => Tile?.Piece ?? Seat.Drawn!.Value;

    /// <summary>When the player was warned that he had better not win now; null before.</summary>
    public long? WarnedAt { get; set; }

    public Act? Answer { get; set; }

    /// <summary>The tiles the chosen action can be made with, while the player picks.</summary>
    public IReadOnlyList<Piece[]> Choices { get; set; } = [];
    public Piece[] Chosen { get; set; } = [];

    /// <summary>The action and its tiles have both been chosen.</summary>
    public bool IsSettled { get; set; }

    public IDisposable? Clock { get; set; }
    public IDisposable? Thought { get; set; }

    public void StopTimers()
    {
        Clock?.Dispose();
        Thought?.Dispose();
    }
}
