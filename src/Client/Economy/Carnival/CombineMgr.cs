/*
 * Answers the check for combine tips only by reporting the method's name to NotThereYet.
 */
namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class CombineMgr : Singleton<CombineMgr>
{
    public void CheckShowCombineTips() => NotThereYet.Tell("CombineMgr.CheckShowCombineTips");
}
