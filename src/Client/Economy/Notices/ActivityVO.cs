namespace Lumora.Client.Economy;

/// <summary>An entry of the notice window, from the configuration "app_activity_center": an activity picture or a text.</summary>
public sealed class ActivityVO(JsonNode node) : IComparable<ActivityVO>
{
    /// <summary>The values of <see cref="type"/>.</summary>
    public const int Activity = 0,
        Notice = 1;

    public int id = node.Int("id"),
        type = node.Int("type");

    /// <summary>Its place, the lowest first; 0 hides it.</summary>
    public int order = node.Int("order");

    /// <summary>1 when it has a red point until it is seen.</summary>
    public int redDot = node.Int("redDot");

    /// <summary>The picture on its tab, see <see cref="NoticeTab"/>; 0 for none.</summary>
    public int tag = node.Int("tag");

    /// <summary>Where its picture leads, together with <see cref="jumpParam"/>.</summary>
    public int jump = node.Int("jump");

    /// <summary>How often it opens by itself; 0 for never.</summary>
    public int tabEject = node.Int("tabEject");

    /// <summary>0 for everybody, 1 for new players only.</summary>
    public int userType = node.Int("userType");

    /// <summary>Staged release: shown to players whose id ends in this digit or a lower one.</summary>
    public int gray = node.Int("gray");
    public long startTime = node.Long("startTime"),
        endTime = node.Long("endTime");
    public string title = node.Text("title"),
        channel = node.Text("channel"),
        image = node.Text("image"),
        jumpParam = node.Text("jumpParam"),
        noticeContent = node.Text("noticeContent"),
        appVersion = node.Text("appVersion");

    [CalledByPatches]
    public JsonNode? noticeReward = node.Get("noticeReward");

    /// <summary>It has a red point, and nobody on this device has selected its tab yet.</summary>
    public bool IsUnseen => redDot == 1 && GameUtils.GetLocalStorage(SeenKey) == "";

    string SeenKey => $"ActivityId_{id}";

    public void MarkSeen()
    {
        if (IsUnseen)
            GameUtils.SetLocalStorage(SeenKey, "1");
    }

    public int CompareTo(ActivityVO? other) => order.CompareTo(other?.order ?? 0);
}
