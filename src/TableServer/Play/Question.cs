using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

enum Ask
{
    ThreeTiles,
    MissingSuit,
    OwnTurn,
    Discard,
    Claim,
}

/// <summary>Something a player is being asked, and the time he has for it.</summary>
sealed class Question(Ask kind, Seat seat, long until)
{
    public Ask Kind { get; } = kind;
    public Seat Seat { get; } = seat;

    /// <summary>When the server answers for him; 0 never.</summary>
    public long Until { get; set; } = until;

    /// <summary>What is offered, pass left out.</summary>
    public IReadOnlyList<Act> Offers { get; init; } = [];

    /// <summary>What winning now would bring.</summary>
    public Verdict? Win { get; init; }

    public Act? Answer { get; set; }

    /// <summary>The tiles the chosen action can be made with, while the player picks.</summary>
    public IReadOnlyList<Piece[]> Choices { get; set; } = [];
    public Piece[] Chosen { get; set; } = [];

    /// <summary>Answered, tiles and all.</summary>
    public bool IsSettled { get; set; }

    public IDisposable? Clock { get; set; }
    public IDisposable? Thought { get; set; }

    public int Left(long now) => Until == 0 ? 0 : (int)Math.Max(0, Until - now);

    public void Close()
    {
        Clock?.Dispose();
        Thought?.Dispose();
    }
}
