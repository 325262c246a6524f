/*
 * Answers three forms of one check without opening anything: two only report through NotThereYet,
 * the third returns false.
 */
namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class FirePowerMgr
{
    public void CheckShowSupplyCoinWindow(Push_Desk_RoundEndInfo end) => NotThereYet.Tell("FirePowerMgr.CheckShowSupplyCoinWindow");

    public void CheckShowSupplyCoinWindow(float delay) => NotThereYet.Tell("FirePowerMgr.CheckShowSupplyCoinWindow");

    public bool CheckShowSupplyCoinWindow(bool quickStart) => false;
}
