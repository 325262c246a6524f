/*
 * Keeps named secrets in a dictionary and writes it, encrypted as a whole, to a main file and a
 * copy. The constructor looks for a stored file and a key that fit together, reports in Damage
 * what it found, and repairs the files that do not match. From then on reads come from memory, and
 * Set and Delete encrypt everything again through Save. Flush waits for the files and decides
 * whether the names in the unsaved set count as stored.
 */
using System.Security.Cryptography;
using System.Text.Json;

namespace Lumora.Engine;

/// <summary>
/// Stores login credentials: <c>stage.Single&lt;ProtectedStore&gt;()</c>. They are encrypted (AES-GCM) and kept out of the preferences
/// and the log. The key is in a file beside them that only the user can read. Both files have a backup, since the account is unreachable
/// without them.
/// </summary>
public sealed class ProtectedStore : IDisposable
{
    const int KeySize = 32,
        NonceSize = 12,
        TagSize = 16;

    readonly Stage stage = Stage.Current;
    /// <summary>
    /// Index 0 is the main file and index 1 its copy, in both arrays and in the contents read from
    /// them.
    /// </summary>
    readonly StoredFile[] stores,
        keyFiles;
    readonly byte[] key;
    readonly Dictionary<string, string> all;
    /// <summary>
    /// Names set since the last Flush at which neither main file was refused.
    /// </summary>
    readonly HashSet<string> unsaved = [];

    public ProtectedStore()
    {
        stores = WithCopy("secrets.bin");
        keyFiles = WithCopy("secrets.key");
        var contents = Array.ConvertAll(stores, file => file.Read());
        var keys = Array.ConvertAll(keyFiles, file => file.Read());
        var usableKeys = keys.OfType<byte[]>().Where(candidate => candidate.Length == KeySize).ToList();
        byte[]? content = null,
            fitting = null;
        Dictionary<string, string>? values = null;
        foreach (var stored in contents)
        foreach (var candidate in usableKeys)
        {
            // The first pair that opens wins: the main store is tried with each key before the
            // copy is. A wrong key fails the authentication tag, so it gives null and not garbage.
            if (values != null || Decrypt(stored, candidate) is not { } opened)
                continue;
            content = stored;
            fitting = candidate;
            values = opened;
        }
        key = fitting ?? usableKeys.FirstOrDefault() ?? RandomNumberGenerator.GetBytes(KeySize);
        all = values ?? [];

        // With no store files at all, as on a first start, nothing is reported. The comparisons
        // with index 0 are by reference and ask whether the main files were the ones used; a bad
        // copy alone is repaired below without being reported.
        if (values == null && stores.Any(file => File.Exists(file.Path)))
            Damage = StoreDamage.Lost;
        else if (values != null && (content != contents[0] || key != keys[0]))
            Damage = StoreDamage.Restored;
        if (Damage != StoreDamage.None)
            stage.Log.Warn($"The protected store was damaged. {(values == null ? "It starts empty" : "Its copy was restored")}.");

        for (var i = 0; i < stores.Length; i++)
        {
            // A missing key file compares as empty and is written too. The key goes before the
            // store, so that data is not left without the key that opens it.
            if (!key.AsSpan().SequenceEqual(keys[i]))
                Replace(keyFiles[i], key);
            // When nothing could be opened, content is null: a damaged store is set aside and no
            // new one is written until the first Save.
            if (Decrypt(contents[i], key) == null)
                Replace(stores[i], content);
        }
    }

    /// <summary>What was wrong with the files when the store was opened.</summary>
    public StoreDamage Damage { get; }

    /// <summary>The value, or an empty text.</summary>
    public string Get(string name) => all.GetValueOrDefault(name, "");

    public IEnumerable<string> Names => all.Keys;

    public bool Has(string name) => all.ContainsKey(name);

    public void Set(string name, string value)
    {
        if (all.TryGetValue(name, out var known) && known == value)
            return;
        all[name] = value;
        unsaved.Add(name);
        Save();
    }

    public void Delete(string name)
    {
        if (all.Remove(name))
            Save();
    }

    /// <summary>Whether the next start will find this value; false when the disk refuses it.</summary>
    public bool IsStored(string name)
    {
        // Must come first, since only Flush removes names from the unsaved set.
        Flush();
        return Has(name) && !unsaved.Contains(name);
    }

    public void Flush()
    {
        foreach (var file in keyFiles.Concat(stores))
            file.Flush();
        // Only the main pair counts here; a refused copy does not keep names unsaved.
        if (!stores[0].IsRefused && !keyFiles[0].IsRefused)
            unsaved.Clear();
    }

    public void Dispose() => Flush();

    void Save()
    {
        var plain = JsonSerializer.SerializeToUtf8Bytes(all);
        // The layout is nonce, tag, ciphertext, and Decrypt relies on it: 100 bytes of JSON give
        // 128, with the nonce at 0–11, the tag at 12–27 and the text from 28.
        var sealedText = new byte[NonceSize + TagSize + plain.Length];
        var nonce = sealedText.AsSpan(0, NonceSize);
        // AES-GCM loses its protection when a nonce repeats under the same key, so each save draws
        // a new one.
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(key, TagSize);
        cipher.Encrypt(nonce, plain, sealedText.AsSpan(NonceSize + TagSize), sealedText.AsSpan(NonceSize, TagSize));
        CryptographicOperations.ZeroMemory(plain);
        foreach (var store in stores)
            store.Save(sealedText);
    }

    StoredFile[] WithCopy(string name) =>
        [
            .. new[] { name, name + ".good" }.Select(file => new StoredFile(
                Path.Combine(stage.Host.DataFolder, file),
                stage,
                isPrivate: true
            )),
        ];

    static void Replace(StoredFile file, byte[]? content)
    {
        // The old file is set aside before the new content is saved, so its bytes are not
        // overwritten.
        if (File.Exists(file.Path))
            file.SetAside();
        if (content == null)
            return;
        file.Save(content);
        file.Flush();
    }

    static Dictionary<string, string>? Decrypt(byte[]? content, byte[] key)
    {
        // Absent content and anything under 28 bytes cannot hold a nonce and a tag. Exactly 28
        // bytes decrypt to an empty text, which is no JSON and so also ends as null.
        if (content is not { Length: >= NonceSize + TagSize })
            return null;
        try
        {
            var plain = new byte[content.Length - NonceSize - TagSize];
            using var cipher = new AesGcm(key, TagSize);
            cipher.Decrypt(content.AsSpan(0, NonceSize), content.AsSpan(NonceSize + TagSize), content.AsSpan(NonceSize, TagSize), plain);
            return JsonSerializer.Deserialize<Dictionary<string, string>>(plain);
        }
        catch (Exception e) when (e is CryptographicException or JsonException)
        {
            return null;
        }
    }
}
