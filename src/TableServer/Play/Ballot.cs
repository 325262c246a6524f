using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>A vote at a table: its initiator, the answers so far and the deadline.</summary>
sealed class Ballot(long sender, IReadOnlyList<long> voters, long until)
{
    bool expired;

    public long Sender { get; } = sender;
    public long Until { get; } = until;
    public Dictionary<long, bool> Answers { get; } = new() { [sender] = true };
    public IDisposable? Clock { get; set; }

    /// <summary>Whether a player has refused, or not all have answered in time.</summary>
    public bool IsRefused => expired || Answers.ContainsValue(false);
    public bool IsUnanimous => voters.All(voter => Answers.GetValueOrDefault(voter));

    /// <summary>Records an answer; false if the player may not vote or has voted already.</summary>
    public bool Answer(long voter, bool agrees) => voters.Contains(voter) && Answers.TryAdd(voter, agrees);

    /// <summary>Ends a vote in which not all have answered in time.</summary>
    public void Expire() => expired = true;

    public int Left(long now) => (int)Math.Max(0, Until - now);

    public Bean_Home_DisbandApplyInfo DisbandInfo(long now)
    {
        var info = new Bean_Home_DisbandApplyInfo { Sender = Sender, RemainTime = Left(now) };
        foreach (var (voter, agrees) in Answers)
            info.Feedback[voter] = agrees;
        return info;
    }

    public Bean_Home_ExtendMatchApplyInfo ExtensionInfo(long now, int rounds) =>
        new()
        {
            Sender = Sender,
            MatchNum = rounds,
            RemainTime = Left(now),
            Status = (int)(
                IsRefused ? ExtendMatchStatus.Refused
                : IsUnanimous ? ExtendMatchStatus.Agreed
                : ExtendMatchStatus.Open
            ),
        };
}
