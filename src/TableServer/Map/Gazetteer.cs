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
    static readonly ConcurrentDictionary<string, Data> files = [];

    Data Content => files.GetOrAdd(Path.Combine(options.Assets, "map", "areas.json"), Read);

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

    public Area ProvinceOf(Area area) => Content.ById[area.Id[..2] + "0000"];

    /// <summary>The names at the nearest known town; null abroad and at sea. The city is empty where only the province is known.</summary>
    public (string Province, string City)? Locate(double latitude, double longitude)
    {
        var narrowing = Math.Cos(latitude * Math.PI / 180);
        double Distance(double[] point) => double.Hypot(point[0] - latitude, (point[1] - longitude) * narrowing);
        var nearest = Content.Points.MinBy(Distance)!;
        if (Distance(nearest) > FarthestTown || Find(nearest[2].ToString(CultureInfo.InvariantCulture)) is not { } area)
            return null;
        return (ProvinceOf(area).Fullname, IsProvince(area) ? "" : area.Fullname);
    }

    static bool IsProvince(Area area) => area.Id.EndsWith("0000", StringComparison.Ordinal);

    static Data Read(string file) => JsonSerializer.Deserialize<Data>(File.ReadAllBytes(file), JsonSerializerOptions.Web)!;

    /// <param name="Streets">By district: the last three digits of each street's code and its name, separated by spaces.</param>
    /// <param name="Points">Latitude, longitude and area code of towns; the code is 0 abroad.</param>
    sealed record Data(Area[][] Levels, Dictionary<string, string> Streets, double[][] Points)
    {
        internal Dictionary<string, Area> ById { get; } = Levels.SelectMany(level => level).ToDictionary(area => area.Id);
    }
}
