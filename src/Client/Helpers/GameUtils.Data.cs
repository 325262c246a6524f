using System.IO.Compression;
using System.Security.Cryptography;
using Lumora.Engine.Ui;

namespace Lumora.Client.Helpers;

/// <summary>Shortcuts for stored settings, data passed between scenes, JSON answers and files.</summary>
public static partial class GameUtils
{
    public static void SetLocalStorage(string key, string value) => App.LocalStorage.SetString(key, value);

    public static string GetLocalStorage(string key) => App.LocalStorage.GetString(key);

    public static void SetPlayerLocalStorage(string key, string value) => SetLocalStorage(OfPlayer(key), value);

    public static string GetPlayerLocalStorage(string key) => GetLocalStorage(OfPlayer(key));

    /// <summary>
    /// Keys of the data passed between scenes: the room and the seats of a finished friend match, for what still shows them; and whether
    /// the lobby opens the records.
    /// </summary>
    public const string LastRoom = "homeInfo",
        LastSeats = "partentList",
        ShowHistory = "showHistory";

    public static void SetTempData(string key, object? data) => Kept.Temp[key] = data;

    public static object? GetTempData(string key) => Kept.Temp.GetValueOrDefault(key);

    /// <summary>An answer that succeeded and carries data.</summary>
    public static bool CheckHttpResData(JsonNode? jsonObj) =>
        jsonObj is JsonObject answer && answer.ContainsKey("data") && answer.Int("code", -1) == 0;

    /// <summary>Only a string keeps its fraction. A float rounds large amounts: read those with <see cref="Json.Long"/>.</summary>
    public static float GetNumberFromJson(JsonNode? obj, string key) =>
        obj.Get(key)?.GetValueKind() switch
        {
            JsonValueKind.String => (float)obj.Double(key),
            JsonValueKind.Number => obj.Long(key),
            _ => GetIntFromJson(obj, key),
        };

    /// <summary>As <see cref="Json.Int"/>, and true counts as 1: a room's rules hold switches of both kinds.</summary>
    public static int GetIntFromJson(JsonNode? obj, string key) =>
        obj.Get(key)?.GetValueKind() switch
        {
            JsonValueKind.True => 1,
            JsonValueKind.False => 0,
            _ => obj.Int(key),
        };

    public static string GetRandomString(int length, bool useNum, bool useLow, bool useUpp, bool useSpe, string custom)
    {
        var pool =
            custom
            + (useNum ? "0123456789" : "")
            + (useLow ? "abcdefghijklmnopqrstuvwxyz" : "")
            + (useUpp ? "ABCDEFGHIJKLMNOPQRSTUVWXYZ" : "")
            + (useSpe ? "!\"#$%&'()*+,-./:;<=>?@[\\]^_`{|}~" : "");
        return length <= 0 ? "" : RandomNumberGenerator.GetString(pool, length);
    }

    /// <summary>1 when the first is newer. "3.3" is older than "3.3.0".</summary>
    public static int CompareVersion(string ver0, string ver1)
    {
        int[] a = [.. ver0.Split('.').Select(int.Parse)],
            b = [.. ver1.Split('.').Select(int.Parse)];
        for (var i = 0; i < Math.Min(a.Length, b.Length); i++)
            if (a[i] != b[i])
                return a[i] > b[i] ? 1 : -1;
        return a.Length.CompareTo(b.Length);
    }

    /// <summary>
    /// Makes the source look like the target, a template: it takes the target's sprite and, child by child of the same name, sprites and
    /// positions.
    /// </summary>
    public static void CopyProperty(Transform? sourceTransform, Transform? targetTransform, bool changePos)
    {
        if (sourceTransform == null || targetTransform == null)
            return;
        CopyLook(sourceTransform, targetTransform, changePos);
        foreach (var below in Descendants(sourceTransform).ToArray())
            CopyProperty(below, targetTransform.Find(below.Object.Name), true);
    }

    static void CopyLook(Transform to, Transform from, bool place)
    {
        if (to.Object.GetComponent<Image>() is { } image && from.Object.GetComponent<Image>() is { } model)
            (image.Sprite, image.Texture) = (model.Sprite, model.Texture);
        if (!place)
            return;
        to.LocalPosition = from.LocalPosition;
        to.LocalRotation = from.LocalRotation;
        to.LocalScale = from.LocalScale;
        to.SiblingIndex = from.SiblingIndex;
    }

    static IEnumerable<Transform> Descendants(Transform of)
    {
        for (var i = 0; i < of.ChildCount; i++)
        {
            yield return of.Child(i);
            foreach (var below in Descendants(of.Child(i)))
                yield return below;
        }
    }

    /// <summary>Empties a folder and those below it; the folders stay.</summary>
    public static bool DeleteAllFile(string fullPath)
    {
        if (!Directory.Exists(fullPath))
            return false;
        foreach (var file in Directory.GetFiles(fullPath, "*", SearchOption.AllDirectories))
            if (!file.EndsWith(".meta", StringComparison.Ordinal))
                File.Delete(file);
        return true;
    }

    /// <summary>Loads the app shop's configuration if needed, then calls back.</summary>
    [CalledByPatches]
    public static void GetConfig(Action callback)
    {
        if (ConfigCenter.Instance.HasConfig(ConfigConst.AppShopConfig))
        {
            callback();
            return;
        }
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppShopConfig,
            text =>
            {
                if (Json.Parse(text).Has("data"))
                    callback();
            }
        );
    }

    /// <summary>Raw DEFLATE from the offset on; what follows its last block is left alone.</summary>
    public static byte[] UnZipData(byte[] byteArray, int offset, int lenght)
    {
        const int most = 4 << 20;
        using var packed = new WatchedBytes(byteArray, offset);
        using var inflater = new DeflateStream(packed, CompressionMode.Decompress);
        using var whole = new MemoryStream();
        var part = new byte[Math.Max(1, lenght)];
        for (int count; (count = inflater.Read(part)) > 0; )
        {
            whole.Write(part, 0, count);
            if (whole.Length > most)
                throw new InvalidDataException($"the data unpack to more than {most} bytes");
        }
        return packed.RanOut ? throw new InvalidDataException("the packed data are cut short") : whole.ToArray();
    }

    /// <summary>Detects truncated input: the inflater does not report it, but reads past the end.</summary>
    sealed class WatchedBytes(byte[] bytes, int start) : MemoryStream(bytes, start, bytes.Length - start)
    {
        public bool RanOut { get; private set; }

        public override int Read(byte[] buffer, int offset, int count)
        {
            var read = base.Read(buffer, offset, count);
            RanOut |= read == 0 && count > 0;
            return read;
        }
    }

    [CalledByPatches]
    public static List<T> ConcatList<T>(IEnumerable<T> a, IEnumerable<T> b) => [.. a, .. b];

    static string OfPlayer(string key) => $"{GameContext.StoredId}==={key}";
}
