namespace Lumora.TableServer.Map;

/// <summary>A province, city or district.</summary>
/// <param name="Id">The six-digit division code.</param>
/// <param name="Pinyin">The syllables of the short name, separated by spaces.</param>
/// <param name="Cidx">First and last index of its sub-areas in the next level.</param>
/// <param name="Location">Latitude and longitude; known for most cities, for no district.</param>
sealed record Area(string Id, string Name, string Fullname, string Pinyin, int[]? Cidx, double[]? Location);
