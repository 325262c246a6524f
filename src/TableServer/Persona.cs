namespace Lumora.TableServer;

/// <summary>A player's public identity: name, avatar with its frame, and sex. Robots have accounts too.</summary>
public sealed record Persona(long Uid, string Nickname, string Avatar, int Sex, bool IsRobot, int Frame = Persona.NoFrame)
{
    /// <summary>The dress-up item that a new account wears around its avatar.</summary>
    public const int NoFrame = 100_000;

    /// <summary>The province shown on every player's profile; a local IP address cannot be geolocated.</summary>
    public const string Area = "广东";
}
