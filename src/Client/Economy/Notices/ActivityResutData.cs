namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class ActivityResutData
{
    public string activityId = "";
    public int homeId,
        groupId;
}
