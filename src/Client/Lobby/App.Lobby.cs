/*
 * Gives callers the lobby's managers through App; each property forwards to the manager's own
 * Instance and keeps nothing here.
 */
namespace Lumora.Client.Framework;

public static partial class App
{
    public static PopWindowManager PopWindowManager => PopWindowManager.Instance;
    public static HistoryRecordManager HistoryRecordManager => HistoryRecordManager.Instance;
    public static LevelManager LevelManager => LevelManager.Instance;
    public static RobotInfoManager RobotInfoManager => RobotInfoManager.Instance;
    public static RoleInfoManager RoleInfoManager => RoleInfoManager.Instance;
}
