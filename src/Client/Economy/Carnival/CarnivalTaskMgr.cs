/*
 * Holds no data, so ClearData has nothing to do; PopWindow only reports itself.
 */
namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class CarnivalTaskMgr : Singleton<CarnivalTaskMgr>
{
    public void ClearData() { }

    public void PopWindow() => NotThereYet.Tell("CarnivalTaskMgr.PopWindow");
}
