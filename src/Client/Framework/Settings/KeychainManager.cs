/*
 * Holds the values in memory and writes the whole object back on each SetData, to the keychain on
 * iOS and to local storage elsewhere. Reading and writing both call Init first, so callers need
 * not.
 */
namespace Lumora.Client.Framework;

/// <summary>A few values that must survive a reinstall, stored as one JSON object.</summary>
public sealed class KeychainManager : Singleton<KeychainManager>
{
    const string StoreKey = "KeychainStoreKey";

    JsonObject data = [];
    bool hasInit;

    public void Init()
    {
        if (hasInit)
            return;
        // Set before the read, so text that is not a JSON object is tried once and leaves the data
        // empty.
        hasInit = true;
        var text = OnIos ? PlatformUtils.GetKeychain(StoreKey) : App.LocalStorage.GetString(StoreKey);
        if (text.Length == 0)
            return;
        if (Json.Parse(text) is JsonObject stored)
            data = stored;
        else
            Log.Debug("init key chain fail");
    }

    public string GetData(string key)
    {
        Init();
        // Whatever is no plain value, such as a nested object or null, gives an empty text.
        if (data.Get(key) is not JsonValue value)
            return "";
        return value.Is(JsonValueKind.Number) ? value.AsLong().ToString() : value.ToString();
    }

    public void SetData(string key, string value)
    {
        Init();
        data[key] = value;
        var text = data.ToPlainText();
        if (OnIos)
            PlatformUtils.SetKeychain(StoreKey, text);
        else
            App.LocalStorage.SetString(StoreKey, text);
    }

    static bool OnIos => App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios;
}
