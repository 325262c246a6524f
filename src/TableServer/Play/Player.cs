using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>A human or robot player in a room, from joining to leaving.</summary>
sealed class Player(Persona persona, int place)
{
    public Persona Persona { get; set; } = persona;
    public long Uid { get; } = persona.Uid;
    public bool IsRobot => Persona.IsRobot;

    /// <summary>The seat number, 1 to 4, counted around the table.</summary>
    public int Place { get; } = place;

    public PlayerState State { get; set; } = PlayerState.Joined;

    /// <summary>When the player was last lost, on the loop's <see cref="ServerLoop.Uptime"/>.</summary>
    public long AwaySince { get; set; }

    public string Position { get; set; } = "";

    /// <summary>The network address, shown in friend rooms only.</summary>
    public string Ip { get; set; } = "";

    /// <summary>Has the full location check in this match.</summary>
    public bool UsesCard { get; set; }

    /// <summary>Auto-play is on until the player acts again.</summary>
    public bool IsOnAutoPlay { get; set; }

    /// <summary>The player left during the round, and the server plays the hand to its end.</summary>
    public bool Away { get; set; }

    /// <summary>The balance at the start of the round. A single win is capped at the greater of this and the current balance.</summary>
    public long Stake { get; set; }

    /// <summary>How often the player has asked in this round to end the friend match.</summary>
    public int VotesCalled { get; set; }

    /// <summary>The player has asked in this round to extend the friend match.</summary>
    public bool AskedForMore { get; set; }

    /// <summary>Points of a friend match.</summary>
    public int Points { get; set; }

    public Tally Tally { get; } = new();

    public Bean_Stage_PlayerInfo Info(int homeId) =>
        new()
        {
            Uid = Uid,
            HomeId = homeId,
            Status = (int)State,
            Nickname = Persona.Nickname,
            AvtarUrl = Persona.Avatar,
            Sex = Persona.Sex,
            ClAvatar = Persona.Frame,
            Position = Position,
            Ip = Ip,
        };
}
