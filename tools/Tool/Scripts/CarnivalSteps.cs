/*
 * Requests the carnival's info and exchange info again, inside AsCurrent because both calls go
 * through static members and not through this client.
 */
using Lumora.Client.Economy;
using Lumora.Client.Net;

namespace Lumora.Tool.Scripts;

/// <summary>Steps for the carnival.</summary>
sealed class CarnivalSteps(ScriptClient client)
{
    [Step("carnival-refresh", "reloads the carnival's period and the player's prize after a test control changed them")]
    void Refresh(string _) =>
        client.Game.AsCurrent(() =>
        {
            CarnivalMgr.Instance.PullInfo(true);
            MahjongHttpCmd.CarnivalExchangeInfo("");
        });
}
