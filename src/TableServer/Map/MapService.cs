/*
 * Answers position and area queries from the gazetteer, which supplies the data. Register ties
 * each path to its handler. The two vmr paths share GeoLocation and reply through Paths.Ok or
 * Paths.Refuse, while the ws paths wrap their content with Success or Failure. Only the complete
 * area list is kept between requests, written when first asked for.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Map;

/// <summary>Reverse geocoding, and a stand-in for the map web service. The stand-in serves public data and accepts any key.</summary>
sealed class MapService(Gazetteer gazetteer) : IFeature
{
    const int BadParameter = 310,
        MostSuggestions = 10;

    /// <summary>All areas. To write them takes so long that who asks again and again would make the owner's game stutter.</summary>
    readonly Lazy<WebAnswer> areas = new(() =>
        WebAnswer.Json(Configurations.Write(Success("result", ArrayOf(gazetteer.Levels.Select(l => ArrayOf(l.Select(Describe)))))))
    );

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/geo-location/get", GeoLocation, forGuests: true);
        paths.On("vmr/geo-location/reverse-search", GeoLocation, forGuests: true);
        paths.OnAnybody("ws/geocoder/v1", ReverseGeocode, forGuests: true);
        // The handler ignores its request and hands the same answer object to every caller, so
        // nobody may alter that object.
        paths.OnAnybody("ws/district/v1/list", _ => areas.Value, forGuests: true);
        paths.OnAnybody("ws/district/v1/getchildren", SubAreas, forGuests: true);
        paths.OnAnybody("ws/place/v1/suggestion", Suggestions, forGuests: true);
    }

    /// <summary>The client reports the echoed position, so a place without a name is still answered, as "未知".</summary>
    JsonNode GeoLocation(WebRequest request)
    {
        // A null from ParsePosition does not match the pattern, so both numbers are set below.
        if (ParsePosition(request["lat"], request["lon"]) is not var (latitude, longitude))
            return Paths.Refuse(BadParameter);
        var (province, city) = gazetteer.Locate(latitude, longitude) ?? ("未知", "");
        return Paths.Ok(
            new JsonObject
            {
                ["lat"] = latitude,
                ["lon"] = longitude,
                ["location"] = new JsonObject
                {
                    ["province"] = province,
                    ["city"] = city,
                    ["district"] = "",
                },
            }
        );
    }

    JsonNode ReverseGeocode(WebRequest request)
    {
        // Exactly two parts are required, latitude first: "23.1,113.3" passes, while "23.1" and
        // "1,2,3" fail.
        if (request["location"].Split(',') is not [var lat, var lon] || ParsePosition(lat, lon) is not var (latitude, longitude))
            return Failure("location is no position");
        // Here the city takes the placeholder for an unknown place, whereas GeoLocation puts it
        // into the province. An area with an empty city repeats its province as the city.
        var (province, city) = gazetteer.Locate(latitude, longitude) ?? ("", "未知");
        var address = new JsonObject
        {
            ["province"] = province,
            ["city"] = city.Length > 0 ? city : province,
            ["district"] = "",
            ["street"] = "",
        };
        return Success("result", new JsonObject { ["address_component"] = address });
    }

    JsonNode SubAreas(WebRequest request)
    {
        if (gazetteer.Find(request["id"]) is not { } area)
            return Failure("id is no area");
        var streets = gazetteer.Streets(area).Select(street => new JsonObject { ["id"] = street.Id, ["fullname"] = street.Name });
        // The child areas come first, then the streets. They form one list inside another, the
        // same nesting as the full list, which has one inner list per level.
        return Success("result", ArrayOf([ArrayOf(gazetteer.Children(area).Select(Describe).Concat(streets))]));
    }

    /// <summary>The districts and streets of a region whose names contain the keyword.</summary>
    JsonNode Suggestions(WebRequest request)
    {
        var (name, keyword) = (request["region"], request["keyword"].Trim());
        // The name must match exactly, short or full. If areas on two levels share it, the one on
        // the earlier level wins.
        var region = gazetteer.Levels.SelectMany(level => level).FirstOrDefault(area => area.Name == name || area.Fullname == name);
        if (region is null || keyword.Length == 0)
            return Failure("region or keyword is missing");
        var province = gazetteer.ProvinceOf(region);
        // PlacesIn appends the region's own name, so a province starts with nothing above it, or
        // its name would appear twice. The walk is lazy and stops after the tenth match.
        var places = PlacesIn(region, province == region ? [] : [province.Fullname])
            .Where(place => place.Title.Contains(keyword, StringComparison.Ordinal))
            .Take(MostSuggestions)
            .Select(place => new JsonObject
            {
                ["title"] = place.Title,
                ["address"] = string.Concat(place.Areas),
                ["province"] = place.Areas[0],
                ["city"] = place.Areas.ElementAtOrDefault(1) ?? "",
                ["district"] = place.Areas.ElementAtOrDefault(2) ?? "",
            });
        return Success("data", ArrayOf(places));
    }

    /// <summary>
    /// Walks depth first: each child, then what lies below it, and the area's own streets last. A
    /// child's path includes itself, a street's does not: district D in city C of province P has
    /// [P, C, D], and so has a street in D.
    /// </summary>
    IEnumerable<(string Title, string[] Areas)> PlacesIn(Area area, string[] above)
    {
        string[] areas = [.. above, area.Fullname];
        return gazetteer
            .Children(area)
            .SelectMany(child => PlacesIn(child, areas).Prepend((child.Fullname, [.. areas, child.Fullname])))
            .Concat(gazetteer.Streets(area).Select(street => (street.Name, areas)));
    }

    static JsonObject Describe(Area area)
    {
        var entry = new JsonObject
        {
            ["id"] = area.Id,
            ["name"] = area.Name,
            ["fullname"] = area.Fullname,
            ["pinyin"] = ArrayOf(area.Pinyin.Split(' ').Select(syllable => (JsonNode)syllable)),
        };
        // Location and cidx are written only if they hold exactly two values; otherwise the key is
        // absent.
        if (area.Location is [var lat, var lng])
            entry["location"] = new JsonObject { ["lat"] = lat, ["lng"] = lng };
        if (area.Cidx is [var first, var last])
            entry["cidx"] = new JsonArray(first, last);
        return entry;
    }

    /// <summary>
    /// Parses with a decimal point whatever the host's culture. The limits are inclusive, and "NaN"
    /// is refused because its comparisons are false.
    /// </summary>
    static (double Latitude, double Longitude)? ParsePosition(string lat, string lon) =>
        double.TryParse(lat, NumberStyles.Float, CultureInfo.InvariantCulture, out var latitude)
        && double.TryParse(lon, NumberStyles.Float, CultureInfo.InvariantCulture, out var longitude)
        && Math.Abs(latitude) <= 90
        && Math.Abs(longitude) <= 180
            ? (latitude, longitude)
            : null;

    /// <summary>
    /// A JsonNode can have only one parent, so the items must be freshly built for each array.
    /// </summary>
    static JsonArray ArrayOf(IEnumerable<JsonNode> items) => new([.. items]);

    static JsonObject Success(string key, JsonNode content) =>
        new()
        {
            ["status"] = 0,
            ["message"] = "ok",
            [key] = content,
        };

    static JsonObject Failure(string message) => new() { ["status"] = BadParameter, ["message"] = message };
}
