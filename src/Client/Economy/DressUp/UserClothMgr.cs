namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class UserClothMgr : Singleton<UserClothMgr>
{
    public void InitWithConfig(JsonNode? config) => NotThereYet.Tell("UserClothMgr.InitWithConfig");

    public object? GetItem(int id)
    {
        NotThereYet.Tell("UserClothMgr.GetItem");
        return null;
    }

    public void ClearData() { }

    public void OnRefresh(Action? done, bool silent) => NotThereYet.Tell("UserClothMgr.OnRefresh");

    /// <summary>Goes on unless the player leaves to renew what has run out.</summary>
    public void TryPopExpiredTips(Action goOn) => goOn();

    public string GetFrameUrl(int id) => "";

    /// <summary>The material of the desk cloth in use.</summary>
    public string GetCurDeskMatName() => "desk_01";
}
