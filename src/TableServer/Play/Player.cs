using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Where a player stands, by the numbers of the protocol.</summary>
enum PlayerState
{
    Free = 1,
    Joined = 2,
    Ready = 3,
    Playing = 5,
    Offline = 6,
    Left = 7,
}

/// <summary>Somebody who sits in a room, from joining to leaving: a person or a robot.</summary>
sealed class Player(Persona persona, int place)
{
    public Persona Persona { get; } = persona;
    public long Uid => Persona.Uid;
    public bool IsRobot => Persona.IsRobot;

    /// <summary>The chair, 1 to 4, counted around the table.</summary>
    public int Place { get; } = place;

    public PlayerState State { get; set; } = PlayerState.Joined;
    public string Position { get; set; } = "";

    /// <summary>The network address, shown in friend rooms only.</summary>
    public string Ip { get; set; } = "";

    /// <summary>Has the full location check in this match.</summary>
    public bool UsesCard { get; set; }

    /// <summary>The server plays for this player until he acts again.</summary>
    public bool Trustee { get; set; }

    /// <summary>He left while the round goes on; a robot plays it to its end for him.</summary>
    public bool Away { get; set; }

    /// <summary>What he held when he sat down; no single win brings more than that or than he holds now.</summary>
    public long Entry { get; set; }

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
            Position = Position,
            Ip = Ip,
        };
}

/// <summary>What the summary of a friend match counts for each player.</summary>
sealed class Tally
{
    public int SelfDrawn,
        OnDiscard,
        RobbedKong,
        Fed,
        Horses;
}
