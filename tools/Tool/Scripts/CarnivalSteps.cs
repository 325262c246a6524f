using Lumora.Client.Economy;

namespace Lumora.Tool.Scripts;

/// <summary>Steps for the carnival.</summary>
sealed class CarnivalSteps(ScriptClient client)
{
    [Step("carnival-refresh", "fetches the carnival's period, as the next entry of the lobby would")]
    void Refresh(string _) => client.Game.AsCurrent(() => CarnivalMgr.Instance.PullInfo(false));
}
