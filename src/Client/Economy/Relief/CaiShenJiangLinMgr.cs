namespace Lumora.Client.Economy;

/// <summary>The bonus after a coin round. Not built yet.</summary>
public sealed class CaiShenJiangLinMgr : Singleton<CaiShenJiangLinMgr>
{
    public bool IsChangingScene;
}
