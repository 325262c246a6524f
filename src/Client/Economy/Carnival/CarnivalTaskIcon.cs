/*
 * Numbers the scenes: unknown, lobby, settlement page and in-match.
 */
namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public static class CarnivalTaskIcon
{
    public enum IconScene
    {
        未知场景 = -1,
        大厅 = 0,
        结算页面 = 1,
        对局内 = 2,
    }
}
