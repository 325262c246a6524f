namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public sealed class LevelManager : Singleton<LevelManager>
{
    public void InitLevelInfo() => NotThereYet.Tell("LevelManager.InitLevelInfo");

    public void HomeReload(Res_Home_Reload answer) => NotThereYet.Tell("LevelManager.HomeReload");

    public int CurLevel { get; private set; }

    public void SetCurLevel(int level) => CurLevel = level;
}
