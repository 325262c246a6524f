using System.Collections.Concurrent;
using System.Globalization;
using System.Text.Json;

namespace Lumora.TableServer.Map;

/// <summary>China's areas and streets, and the city of a point. Reads map/areas.json (made by tools/areas) on first use.</summary>
sealed class Gazetteer(ServerOptions options)
{
    /// <summary>A point farther than this from every known town has no name. In degrees of latitude, about 280 km.</summary>
    const double FarthestTown = 2.5;

    // The data never changes, so all servers of a process share it.
    static readonly ConcurrentDictionary<string, Addresses> addresses = [];
    static readonly ConcurrentDictionary<string, Overview> overviews = [];

    readonly string file = Path.Combine(options.Assets, "map", "areas.json");

    /// <summary>Everything down to the streets: 2 MB that only the address forms need.</summary>
    Addresses Content => addresses.GetOrAdd(file, Read<Addresses>);

    Overview Country => overviews.GetOrAdd(file, path => new(Read<Overview.Source>(path)));

    /// <summary>The second of the <see cref="Levels"/>.</summary>
    public IReadOnlyList<Area> Cities => Country.Cities;

    /// <summary>Provinces; cities, with the districts of provinces that have no city level; districts.</summary>
    public IReadOnlyList<Area[]> Levels => Content.Levels;

    public Area? Find(string id) => Content.ById.GetValueOrDefault(id);

    /// <summary>The areas one level below; none below a district.</summary>
    public IReadOnlyList<Area> Children(Area area) =>
        area.Cidx is [var first, var last] ? Levels[IsProvince(area) ? 1 : 2][first..(last + 1)] : [];

    public IEnumerable<(string Id, string Name)> Streets(Area district) =>
        Content
            .Streets.GetValueOrDefault(district.Id, "")
            .Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(street => (district.Id + street[..3], street[3..]));

    public Area ProvinceOf(Area area) => Country.ById[area.Id[..2] + "0000"];

    /// <summary>The names at the nearest known town; null abroad and at sea. The city is empty where only the province is known.</summary>
    public (string Province, string City)? Locate(double latitude, double longitude)
    {
        var narrowing = Math.Cos(latitude * Math.PI / 180);
        double Distance(Town town) => double.Hypot(town.Latitude - latitude, (town.Longitude - longitude) * narrowing);
        var nearest = Country.Towns.MinBy(Distance);
        if (Distance(nearest) > FarthestTown || nearest.Area is not { } area)
            return null;
        return (ProvinceOf(area).Fullname, IsProvince(area) ? "" : area.Fullname);
    }

    static bool IsProvince(Area area) => area.Id.EndsWith("0000", StringComparison.Ordinal);

    static T Read<T>(string file)
    {
        using var stream = File.OpenRead(file);
        return JsonSerializer.Deserialize<T>(stream, JsonSerializerOptions.Web)!;
    }

    /// <param name="Streets">By district: the last three digits of each street's code and its name, separated by spaces.</param>
    sealed record Addresses(Area[][] Levels, Dictionary<string, string> Streets)
    {
        internal Dictionary<string, Area> ById { get; } = Levels.SelectMany(level => level).ToDictionary(area => area.Id);
    }

    /// <param name="Area">Its city or province; null abroad.</param>
    readonly record struct Town(double Latitude, double Longitude, Area? Area);

    /// <summary>The provinces, cities and towns, which are enough to name a player's location.</summary>
    sealed class Overview
    {
        public Overview(Source source)
        {
            Cities = source.Levels[1];
            ById = source.Levels[0].Concat(Cities).ToDictionary(area => area.Id);
            Towns =
            [
                .. source.Points.Select(p => new Town(p[0], p[1], ById.GetValueOrDefault(p[2].ToString(CultureInfo.InvariantCulture)))),
            ];
        }

        public Area[] Cities { get; }
        public Dictionary<string, Area> ById { get; }
        public Town[] Towns { get; }

        /// <param name="Points">Latitude, longitude and area code of towns; the code is 0 abroad.</param>
        public sealed record Source(Area[][] Levels, double[][] Points);
    }
}
