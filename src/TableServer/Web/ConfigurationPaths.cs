/*
 * Answers a bulk download, open to guests, by stitching JSON from byte pieces around what the
 * configurations supply, and looks up one activity row by its id.
 */
using System.Text;
using System.Text.Json.Nodes;

namespace Lumora.TableServer.Web;

/// <summary>The HTTP paths by which clients download configurations.</summary>
sealed class ConfigurationPaths(Configurations configurations) : IFeature
{
    const int NoSuchConfiguration = 103,
        MostAtOnce = 100;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.OnDownload("vmr/config/get", request => Download(request["name"]), forGuests: true);
        paths.On("vmr/config/common-activity", request => CommonActivity(request.Number("id")));
    }

    /// <summary>Answers every requested name, even an unknown one, since the client waits for all of them.</summary>
    WebAnswer Download(string names)
    {
        var answer = new List<ReadOnlyMemory<byte>>();
        var start = """{"code":0,"data":{""";
        // The limit comes before the removal of duplicates, so repeated names use it up; a name
        // written twice would repeat a JSON key.
        foreach (var name in names.Split(',', StringSplitOptions.RemoveEmptyEntries).Take(MostAtOnce).Distinct())
        {
            answer.Add(Encoding.UTF8.GetBytes($$"""{{start}}{{Configurations.Write(JsonValue.Create(name)!)}}:{"data":"""));
            answer.Add(configurations.Download(name));
            // From the second name on, the prefix closes the previous entry: "a,b" gives
            // {"code":0,"data":{"a":{"data":…},"b":{"data":…}}}.
            start = "},";
        }
        // Without names the opening is still unwritten, so it goes out here with an empty "data".
        answer.Add(Encoding.UTF8.GetBytes(answer.Count == 0 ? start + "}}" : "}}}"));
        return WebAnswer.Json(answer);
    }

    /// <summary>
    /// The row is cloned because a JsonNode can have only one parent, and the shared configuration
    /// keeps its own.
    /// </summary>
    JsonObject CommonActivity(long id) =>
        configurations["common_activity_config"].FirstOrDefault(row => (int)row!["id"]! == id) is { } row
            ? Paths.Ok(row.DeepClone())
            : Paths.Refuse(NoSuchConfiguration, "没有这项活动配置");
}
