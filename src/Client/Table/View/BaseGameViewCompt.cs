using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The part of the table view that differs between the play areas.</summary>
public abstract class BaseGameViewCompt : BaseCompt
{
    /// <summary>The final hands, and then the result.</summary>
    public virtual void ShowGameEnd(PbMessage msg) { }

    public virtual void ShowAllHandCardForReconnet(PbMessage msg) { }

    /// <summary>Cancels the pending round-end steps; a rebuilt table shows its result by itself.</summary>
    public virtual void Clear(bool isByUpdate) => ClearSequences();

    public virtual void HideActionSelectPanel() { }

    public virtual void OnUpdateView() { }

    /// <summary>Whether this player is in the roll-out of the animated winning patterns.</summary>
    protected static bool SeesPatterns
    {
        get
        {
            var functions = PlayerInfoMgr.Instance.loginData?.fc;
            return IsCoinMatch
                ? GameUtils.IsTestMode(GameUtils.TestModeType.Percent, [functions?.newFanShow ?? 0])
                : IsFriendRoom && GameUtils.IsTestMode(GameUtils.TestModeType.Percent, [functions?.friendNewFan ?? 0], useWhitelist: true);
        }
    }
}
