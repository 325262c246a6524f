namespace Lumora.Client.Framework;

/// <summary>
/// Stored settings. Nothing is cached, so a changed setting applies at once. A switch is stored as "True" or "False" under its key
/// plus "Bool". Credentials are kept apart by server, since what signs the player in at one must not be sent to another.
/// </summary>
public sealed class LocalStorages
{
    const char ServerMark = '@';
    const string SwitchMark = "Bool";

    public LocalStorages()
    {
        // Migrate every secret, including those this run never reads.
        foreach (var key in LocalStorageKey.Secrets.Where(Store.Has))
            Protect(key);
    }

    public void SetString(string key, string value)
    {
        if (IsSecret(key))
        {
            Secrets.Set(OfServer(key), value);
            Store.Delete(key);
        }
        else
            Store.SetString(key, value);
    }

    public string GetString(string key) => IsSecret(key) ? Protect(key).Get(OfServer(key)) : Store.GetString(key, "");

    public void SetInt(string key, int value) => Store.SetInt(key, value);

    public int GetInt(string key, int defaultValue = 0) => Store.GetInt(key, defaultValue);

    [CalledByPatches]
    public void SetFloat(string key, float value) => Store.SetFloat(key, value);

    [CalledByPatches]
    public float GetFloat(string key) => Store.GetFloat(key, 0);

    public void SetBool(string key, bool value) => Store.SetString(key + SwitchMark, value ? "True" : "False");

    public bool GetBool(string key)
    {
        var text = Store.GetString(key + SwitchMark, DefaultOf(key) ? "True" : "False");
        if (bool.TryParse(text, out var value))
            return value;
        Log.Error($"String '{text}' was not recognized as a valid Boolean.");
        return false;
    }

    public bool HasKey(string key) => IsSecret(key) ? Protect(key).Has(OfServer(key)) : Store.Has(key);

    public void DeleteKey(string key)
    {
        if (IsSecret(key))
            Secrets.Delete(OfServer(key));
        Store.Delete(key);
    }

    public void DeleteAll()
    {
        Store.DeleteAll();
        // Delete only these: the same store holds the host's keys, which identify the account.
        foreach (var name in Secrets.Names.Where(name => IsSecret(name.Split(ServerMark)[0])).ToList())
            Secrets.Delete(name);
    }

    static Preferences Store => Stage.Current.Single<Preferences>();
    static ProtectedStore Secrets => Stage.Current.Single<ProtectedStore>();

    /// <summary>Moves a secret that an older version left among the plain preferences; a protected one is newer and stays.</summary>
    static ProtectedStore Protect(string key)
    {
        if (!Store.Has(key))
            return Secrets;
        if (!Secrets.Has(key))
        {
            Secrets.Set(key, Store.GetString(key));
            // On disk before the plain copy goes, or a crash between the two would lose the account.
            Secrets.Flush();
        }
        Store.Delete(key);
        return Secrets;
    }

    /// <summary>The name under which the current server's credential is stored.</summary>
    static string OfServer(string key) => App.GlobalData.RemoteServer is { Length: > 0 } server ? key + ServerMark + server : key;

    static bool IsSecret(string key) => LocalStorageKey.Secrets.Contains(key);

    static bool DefaultOf(string key) =>
        key switch
        {
            LocalStorageKey.YakuAniSwitch or LocalStorageKey.HandOn => !DisplayManager.IsLowQuality(),
            LocalStorageKey.MusicOn
            or LocalStorageKey.SoundOn
            or LocalStorageKey.SlideOn
            or LocalStorageKey.NewScnene
            or LocalStorageKey.EffectEnable
            or LocalStorageKey.Vibrate => true,
            _ => false,
        };
}
