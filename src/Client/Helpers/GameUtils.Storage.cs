namespace Lumora.Client.Helpers;

/// <summary>Shortcuts for stored settings, and data that one scene leaves for the next.</summary>
public static partial class GameUtils
{
    public static void SetLocalStorage(string key, string value) => App.LocalStorage.SetString(key, value);

    public static string GetLocalStorage(string key) => App.LocalStorage.GetString(key);

    /// <summary>A setting of this player alone, where several play on one device.</summary>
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

    static string OfPlayer(string key) => $"{GameContext.StoredId}==={key}";
}
