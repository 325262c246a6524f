namespace Lumora.Client.Login;

/// <summary>The game session of the last login, as it is stored: fields separated by "|", the id first and the expiry in seconds third.</summary>
public sealed partial class PlayerInfoMgr
{
    public string GetLoginDataGameSessionFromLocalStorage() => App.LocalStorage.GetString(LocalStorageKey.SessionKey);

    public int GetLoginDataUserIdFromLocalStorage() => int.TryParse(SessionPart(0), out var uid) ? uid : 0;

    public long GetLoginDataSessionExpireTimeStampFromLocalStorage() => long.TryParse(SessionPart(2), out var time) ? time : 0;

    /// <summary>The share of players whose next login uses the session; empty before the first login.</summary>
    public List<int> GetLoginDataSessionGrayScaleFromLocalStorage() =>
        App.LocalStorage.HasKey(LocalStorageKey.SessionGrayScaleKey) ? [App.LocalStorage.GetInt(LocalStorageKey.SessionGrayScaleKey)] : [];

    string SessionPart(int index) => GetLoginDataGameSessionFromLocalStorage().Split('|') is { Length: >= 3 } parts ? parts[index] : "";
}
