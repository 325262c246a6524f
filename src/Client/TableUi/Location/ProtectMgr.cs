namespace Lumora.Client.TableUi;

/// <summary>Not built yet.</summary>
public sealed class ProtectMgr : Singleton<ProtectMgr>
{
    public int RoundCardNum;

    public void Clear() { }

    /// <summary>The location check is sold by the round.</summary>
    public bool IsRoundCard() => false;

    public void GetRoundCardNum(Action<int> callback) => callback(RoundCardNum);
}
