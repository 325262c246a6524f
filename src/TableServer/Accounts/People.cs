using System.Text.Json.Nodes;

namespace Lumora.TableServer.Accounts;

/// <summary>
/// The avatars that players choose from, the robots' identities and new players' names. Seats show only three characters of a name,
/// so none here is longer.
/// </summary>
public sealed class People
{
    readonly (string Picture, int Sex)[] faces;
    readonly string[] women,
        men;
    readonly string[][] newcomers;

    internal People(JsonObject file)
    {
        faces = file["faces"]!.AsArray().Select(face => ((string)face!["picture"]!, (int)face["sex"]!)).ToArray();
        women = Names(file["women"]!);
        men = Names(file["men"]!);
        newcomers = file["newcomers"]!.AsArray().Select(half => Names(half!)).ToArray();

        static string[] Names(JsonNode list) => list.AsArray().Select(name => (string)name!).ToArray();
    }

    /// <summary>An avatar's picture name by index; null when out of range.</summary>
    public string? Picture(int face) => face >= 0 && face < faces.Length ? faces[face].Picture : null;

    /// <summary>The sex of the avatar with this picture; null when players cannot choose it.</summary>
    internal int? SexOf(string picture) => faces.Where(face => face.Picture == picture).Select(face => (int?)face.Sex).FirstOrDefault();

    /// <summary>One avatar for each number.</summary>
    internal (string Picture, int Sex) Face(long number) => faces[number % faces.Length];

    /// <summary>
    /// One name for each number, which a new player has until he chooses another. It has two halves, whose counts share no divisor, so
    /// that all pairs occur.
    /// </summary>
    internal string Newcomer(long number) => string.Concat(newcomers.Select(half => half[number % half.Length]));

    /// <summary>
    /// A robot's fixed identity. No two have the same name: some have chosen one, the others have kept what a new player is called. Of two
    /// neighbouring faces one is a woman's.
    /// </summary>
    internal (string Nickname, string Picture, int Sex) Robot(long uid)
    {
        var (picture, sex) = Face(uid);
        var names = sex == 2 ? women : men;
        // The robots' ids begin at 100,001, and their places in the list at 0.
        var place = uid / 2 % 1000;
        return (place < names.Length ? names[place] : Newcomer(uid), picture, sex);
    }
}
