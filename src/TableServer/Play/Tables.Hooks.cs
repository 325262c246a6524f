using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>What features hear from the tables, and add to what the tables send.</summary>
public sealed partial class Tables
{
    /// <summary>Raised after a finished round has been written to the history.</summary>
    public event Action<PlayedRound>? RoundStored;

    /// <summary>Raised for each person when a round for coins begins (true), and when it is dealt or its table reloaded (false).</summary>
    public event Action<long, bool>? CoinRoundShown;

    /// <summary>Called when a person sits down in a room, or with room 0 when he has none any more.</summary>
    internal Action<long, int>? SeatChanged { get; set; }

    /// <summary>Called with what each player gains or loses at a coin table, fees included, in the transaction that pays it.</summary>
    internal Action<CoinTable, IReadOnlyDictionary<long, long>>? StakesMoved { get; set; }

    /// <summary>Called in the transaction that pays a round's end, and when a room closes.</summary>
    internal Action<Room>? RoundSettled { get; set; }

    /// <summary>Called when a player has paid for so many shields in this room's round.</summary>
    internal Action<Room, long, int>? ShieldsPaid { get; set; }

    /// <summary>Returns how many shields a player still has from a round that was cut off. They are for this room's round now.</summary>
    internal Func<Room, long, int>? ShieldsKept { get; set; }

    /// <summary>Raised after a player was sent a snapshot; features must then resend their own state for the round.</summary>
    internal event Action<long>? SnapshotSent;

    /// <summary>Adds a player's post-round offers to that player's copy of a coin round's result.</summary>
    public Action<long, Push_Desk_RoundEndInfo>? AddOffers { get; set; }

    /// <summary>Whether the player's win in this round was doubled, or his loss paid back.</summary>
    internal Func<long, RoundPlace, bool>? IsPaid { get; set; }

    /// <summary>Completes the record of a player who sits down in a friend room, before the others hear of it.</summary>
    internal Action<Player>? FriendSeated { get; set; }

    /// <summary>Runs once for a friend match, before it starts; when it throws, the room goes on waiting.</summary>
    internal Action<Room>? FriendMatchStarting { get; set; }

    /// <summary>Called when a friend match ends before its last round, and why, before its room closes.</summary>
    internal Action<Room, DisbandReason>? FriendMatchCutOff { get; set; }

    internal void ShowCoinRound(long uid, bool begins) => CoinRoundShown?.Invoke(uid, begins);

    /// <summary>Describes a player's balances as the client expects them.</summary>
    public Func<long, Push_Stage_PlayerInfo_Change>? BalancesOf { get; set; }

    /// <summary>Called with what a player who is not connected has to read when he is back.</summary>
    internal Action<long, string>? NoteForLater { get; set; }

    /// <summary>Called in the transaction that settles a round, with its room and what a player reads who does not see its result.</summary>
    internal Action<long, int, string>? ResultKept { get; set; }

    /// <summary>Called with the last message of a room that closes.</summary>
    internal Action<long, PbMessage>? LastMessageSent { get; set; }
}
