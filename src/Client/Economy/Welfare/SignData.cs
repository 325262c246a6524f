namespace Lumora.Client.Economy;

/// <summary>One configured reward of a day: its kind, its amount and the address of its picture.</summary>
public sealed record SignData(int type, int num, string icon)
{
    /// <summary>Reads the rewards of each day from one key of the configuration "app_activity".</summary>
    public static List<List<SignData>> ReadDays(string appActivity, string key) =>
        [
            .. Json.Parse(Json.Parse(appActivity).FirstItem("data").Text(key).Replace("\\", ""))
                .Items("awards")
                .Select(day => day.Items().Select(each => new SignData(each.Int("type"), each.Int("num"), each.Text("icon"))).ToList()),
        ];
}
