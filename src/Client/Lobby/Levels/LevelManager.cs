namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public sealed class LevelManager : Singleton<LevelManager>
{
    public void InitLevelInfo() => NotThereYet.Tell("LevelManager.InitLevelInfo");

    public void HomeReload(Res_Home_Reload answer) => NotThereYet.Tell("LevelManager.HomeReload");

    /// <summary>The template of the seats' call animations, loaded before a coin match is entered.</summary>
    public Template? AnimationSpine { get; set; }

    public int CurLevel { get; private set; }

    public void SetCurLevel(int level) => CurLevel = level;
}
