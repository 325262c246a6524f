namespace Lumora.Client.Lobby;

/// <summary>What is known of the opponents: the card of a player shows it. Not built yet.</summary>
public sealed class RobotInfoManager : Singleton<RobotInfoManager>
{
    public void ReqRobotRecordInfo(long id1, long id2, long id3) => NotThereYet.Tell("RobotInfoManager.ReqRobotRecordInfo");
}
