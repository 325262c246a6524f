using System.ComponentModel.DataAnnotations;
using System.Reflection;
using System.Text.Json;
using Lumora.Client.Framework;
using Lumora.Desktop.Host;
using Lumora.Engine;

namespace Lumora.Desktop;

/// <summary>
/// Reads settings.json in the profile's folder. Every public property of <see cref="ClientSettings"/> and <see cref="HostSettings"/>
/// that has a setter is an entry of the same name, checked by the property's validation attributes. A bad entry keeps its default.
/// </summary>
public sealed class SettingsFile
{
    public const string Name = "settings.json";

    static readonly JsonDocumentOptions syntax = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
    static readonly JsonSerializerOptions values = new()
    {
        PropertyNameCaseInsensitive = true,
        IncludeFields = true,
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
    };

    readonly List<string> problems = [];

    /// <param name="folder">The profile's folder. Without the file all settings have their defaults.</param>
    public SettingsFile(string folder)
    {
        var path = Path.Combine(folder, Name);
        if (!File.Exists(path))
            return;
        try
        {
            using var document = JsonDocument.Parse(File.ReadAllText(path), syntax);
            if (document.RootElement.ValueKind != JsonValueKind.Object)
                problems.Add("it must hold one object; the defaults are used");
            else
                foreach (var entry in document.RootElement.EnumerateObject())
                    Read(entry);
        }
        catch (JsonException e)
        {
            problems.Add($"line {e.LineNumber + 1} is not JSON; the defaults are used");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            problems.Add($"it cannot be read ({e.GetType().Name}); the defaults are used");
        }
    }

    public ClientSettings Client { get; } = new();
    public HostSettings Host { get; } = new();

    /// <summary>What is wrong with the file. The lines name entries but never their values, which may be keys.</summary>
    public IReadOnlyList<string> Problems => problems;

    /// <summary>The server's address, completed as that of --server is. Null when none is set.</summary>
    public Uri? Server => Client.ServerAddress.Length > 0 ? Options.ReadServer(Client.ServerAddress) : null;

    /// <summary>False when the settings leave the game to the local server.</summary>
    public bool NamesServer =>
        Client.ServerAddress.Length > 0
        || Client.Environment != EnvName.Prod
        || Client.ProductionHost != new ClientSettings().ProductionHost;

    public static IEnumerable<PropertyInfo> EntriesOf(Type settings) =>
        settings.GetProperties(BindingFlags.Public | BindingFlags.Instance).Where(property => property.SetMethod is { IsPublic: true });

    /// <summary>Hands the client's settings to the game on this stage, and logs the problems.</summary>
    public void Apply(Stage stage)
    {
        var live = stage.Single<ClientSettings>();
        foreach (var property in EntriesOf(typeof(ClientSettings)))
            property.SetValue(live, property.GetValue(Client));
        foreach (var problem in problems)
            stage.Log.Warn($"{Name}: {problem}.");
    }

    void Read(JsonProperty entry)
    {
        foreach (var owner in (object[])[Client, Host])
        foreach (var property in EntriesOf(owner.GetType()))
        {
            if (!property.Name.Equals(entry.Name, StringComparison.OrdinalIgnoreCase))
                continue;
            if (Set(owner, property, entry.Value) is { } problem)
                problems.Add($"\"{property.Name}\" {problem}; its default is used");
            return;
        }
        problems.Add($"there is no setting \"{entry.Name}\"");
    }

    /// <returns>What is wrong with the value, or null when it was taken.</returns>
    static string? Set(object owner, PropertyInfo property, JsonElement json)
    {
        object? value;
        try
        {
            value = json.Deserialize(property.PropertyType, values);
        }
        catch (Exception e) when (e is JsonException or NotSupportedException or ArgumentException)
        {
            return "has a value of the wrong kind";
        }
        if (value == null && new NullabilityInfoContext().Create(property).ReadState != NullabilityState.Nullable)
            return "has no value";
        if (property.GetCustomAttributes<ValidationAttribute>().FirstOrDefault(rule => !rule.IsValid(value)) is { } broken)
            return broken.ErrorMessage ?? "has a value that is not allowed";
        property.SetValue(owner, value);
        return null;
    }
}
