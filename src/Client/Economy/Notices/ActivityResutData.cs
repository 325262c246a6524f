namespace Lumora.Client.Economy;

/// <summary>The activity, room and group that a share from the table belongs to.</summary>
public sealed class ActivityResutData
{
    public string activityId = "";
    public int homeId;

    [CalledByPatches]
    public int groupId;
}
