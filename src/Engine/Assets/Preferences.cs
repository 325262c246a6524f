/*
 * Holds strings, ints and floats in one dictionary that the constructor fills from
 * preferences.json. Setters and deletions change the dictionary and pass through Changed, which
 * posts one Save to the stage however many changes come before it runs. Save writes the whole
 * dictionary as JSON and hands the bytes to the StoredFile. Save casts whatever is neither string
 * nor float to int, so no fourth type may enter the dictionary without a branch there and in Read.
 */
using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Lumora.Engine;

/// <summary>
/// A persistent key-value store: <c>stage.Single&lt;Preferences&gt;()</c>. Reads come from memory, and changes are saved after the frame.
/// A value can be read only as the type it was stored as.
/// </summary>
public sealed class Preferences : IDisposable
{
    static readonly JsonWriterOptions Readable = new() { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly Stage stage = Stage.Current;
    readonly StoredFile file;
    readonly SortedDictionary<string, object> all = new(StringComparer.Ordinal);
    /// <summary>
    /// True from the first unsaved change until Save starts; it also means that a save is already
    /// posted.
    /// </summary>
    bool changed;

    public Preferences()
    {
        file = new(Path.Combine(stage.Host.DataFolder, "preferences.json"), stage);
        Read();
    }

    public string GetString(string key, string missing = "") => all.GetValueOrDefault(key) as string ?? missing;

    public int GetInt(string key, int missing = 0) => all.GetValueOrDefault(key) as int? ?? missing;

    public float GetFloat(string key, float missing = 0) => all.GetValueOrDefault(key) as float? ?? missing;

    public void SetString(string key, string value) => Set(key, value);

    public void SetInt(string key, int value) => Set(key, value);

    public void SetFloat(string key, float value) => Set(key, value);

    public bool Has(string key) => all.ContainsKey(key);

    public void Delete(string key)
    {
        if (all.Remove(key))
            Changed();
    }

    public void DeleteAll()
    {
        all.Clear();
        Changed();
    }

    /// <summary>Writes at once and waits for the disk.</summary>
    public void Flush()
    {
        // The file is flushed even without a new change, because an earlier Save may have handed
        // it bytes that are not yet on disk.
        if (changed)
            Save();
        file.Flush();
    }

    public void Dispose() => Flush();

    void Set(string key, object value)
    {
        // Equals on boxed values compares the type too, so replacing the int 1 with the float 1
        // counts as a change and is saved.
        if (all.TryGetValue(key, out var known) && known.Equals(value))
            return;
        all[key] = value;
        Changed();
    }

    void Changed()
    {
        if (changed)
            return;
        changed = true;
        stage.Post(() =>
        {
            // Flush may have saved since this was posted; then there is nothing left to write.
            if (changed)
                Save();
        });
    }

    void Save()
    {
        changed = false;
        using var stream = new MemoryStream();
        // The writer must be disposed before ToArray, since only then has all its output reached
        // the stream.
        using (var json = new Utf8JsonWriter(stream, Readable))
        {
            json.WriteStartObject();
            foreach (var (key, value) in all)
            {
                json.WritePropertyName(key);
                if (value is string text)
                    json.WriteStringValue(text);
                else
                    json.WriteRawValue(value is float number ? Text(number) : ((int)value).ToString(CultureInfo.InvariantCulture));
            }
            json.WriteEndObject();
        }
        file.Save(stream.ToArray());
    }

    /// <summary>Formats a float so that it is not read back as an int. NaN and infinities are stored as 0.0.</summary>
    static string Text(float number)
    {
        if (!float.IsFinite(number))
            return "0.0";
        // 3 becomes "3.0", while 0.5 and 1E+20 already show that they are floats.
        var text = number.ToString("R", CultureInfo.InvariantCulture);
        return text.AsSpan().IndexOfAny('.', 'E') < 0 ? text + ".0" : text;
    }

    void Read()
    {
        if (file.Read() is not { } content)
            return;
        try
        {
            using var json = JsonDocument.Parse(content);
            foreach (var entry in json.RootElement.EnumerateObject())
            {
                // Fills the dictionary directly, so that loading schedules no save. "3" becomes an
                // int, "3.0" a float, and 3000000000 also a float because it exceeds an int. Other
                // kinds of value are skipped and vanish from the file at the next save.
                if (entry.Value.ValueKind == JsonValueKind.String)
                    all[entry.Name] = entry.Value.GetString()!;
                else if (entry.Value.ValueKind != JsonValueKind.Number)
                    continue;
                else if (entry.Value.TryGetInt32(out var whole) && entry.Value.GetRawText().AsSpan().IndexOfAny('.', 'E', 'e') < 0)
                    all[entry.Name] = whole;
                else
                    all[entry.Name] = entry.Value.GetSingle();
            }
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException)
        {
            var place = file.SetAside() is { } kept ? $"; the file is kept as {kept}" : "";
            stage.Log.Warn($"The preferences are damaged{place}: {e.Message}");
        }
    }
}
