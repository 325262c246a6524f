using System.Security.Cryptography;
using System.Text.Json;

namespace Lumora.Engine;

/// <summary>
/// What proves who the player is: <c>stage.Single&lt;ProtectedStore&gt;()</c>. It lies encrypted (AES-GCM), so that neither a copy of the
/// data folder's preferences nor the log gives it away; the key lies beside it, readable by the user alone.
/// </summary>
public sealed class ProtectedStore : IDisposable
{
    const int KeySize = 32,
        NonceSize = 12,
        TagSize = 16;

    readonly Stage stage = Stage.Current;
    readonly StoredFile store,
        keyFile;
    readonly byte[] key;
    readonly Dictionary<string, string> all = [];

    public ProtectedStore()
    {
        store = new(Path.Combine(stage.Host.DataFolder, "secrets.bin"), stage, isPrivate: true);
        keyFile = new(Path.Combine(stage.Host.DataFolder, "secrets.key"), stage, isPrivate: true);
        if (keyFile.Read() is { Length: KeySize } known)
            key = known;
        else
        {
            if (File.Exists(keyFile.Path))
                keyFile.SetAside(); // unreadable today, perhaps not tomorrow
            key = RandomNumberGenerator.GetBytes(KeySize);
            keyFile.Save(key);
            keyFile.Flush();
        }
        Read();
    }

    /// <summary>The value, or an empty text.</summary>
    public string Get(string name) => all.GetValueOrDefault(name, "");

    public bool Has(string name) => all.ContainsKey(name);

    public void Set(string name, string value)
    {
        if (all.TryGetValue(name, out var known) && known == value)
            return;
        all[name] = value;
        Save();
    }

    public void Delete(string name)
    {
        if (all.Remove(name))
            Save();
    }

    public void DeleteAll()
    {
        all.Clear();
        Save();
    }

    public void Flush() => store.Flush();

    public void Dispose() => Flush();

    void Save()
    {
        var plain = JsonSerializer.SerializeToUtf8Bytes(all);
        var sealedText = new byte[NonceSize + TagSize + plain.Length];
        var nonce = sealedText.AsSpan(0, NonceSize);
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(key, TagSize);
        cipher.Encrypt(nonce, plain, sealedText.AsSpan(NonceSize + TagSize), sealedText.AsSpan(NonceSize, TagSize));
        CryptographicOperations.ZeroMemory(plain);
        store.Save(sealedText);
    }

    void Read()
    {
        if (store.Read() is not { } content)
            return;
        try
        {
            if (content.Length < NonceSize + TagSize)
                throw new CryptographicException("The file is too short.");
            var plain = new byte[content.Length - NonceSize - TagSize];
            using var cipher = new AesGcm(key, TagSize);
            cipher.Decrypt(content.AsSpan(0, NonceSize), content.AsSpan(NonceSize + TagSize), content.AsSpan(NonceSize, TagSize), plain);
            foreach (var (name, value) in JsonSerializer.Deserialize<Dictionary<string, string>>(plain)!)
                all[name] = value;
        }
        catch (Exception e) when (e is CryptographicException or JsonException)
        {
            stage.Log.Warn("The protected store does not open with this key; the player must log in again.");
            store.SetAside();
        }
    }
}
