namespace Lumora.Client.Economy;

/// <summary>One winner in a list.</summary>
public sealed class CarnivalRewardListData
{
    const string Masked = "***";

    /// <summary>The position in the list, from 1.</summary>
    public int index;
    public long uid;

    [CalledByPatches]
    public int awardId;
    public int level;
    public string nickName = "";

    /// <summary>Empty until the winner has been looked up.</summary>
    public string avatarUrl = "";

    /// <summary>The prize's name and picture.</summary>
    public string des = "",
        iconUrl = "";

    /// <summary>The winner stays anonymous.</summary>
    public bool hideUserInfo;
    public CarnivalAwardState awardState;

    public string ShownName => hideUserInfo ? Masked : nickName;
    public string ShownUid => hideUserInfo ? Masked : $"{uid}";

    public static CarnivalRewardListData Read(JsonNode record)
    {
        var prize = CarnivalMgr.Instance.GetConfigById(record.Int("award_id"));
        return new()
        {
            uid = record.Long("uid"),
            nickName = CarnivalUserInfo.DisplayName(record.Long("uid"), ""),
            awardId = record.Int("award_id"),
            level = record.Int("level"),
            awardState = (CarnivalAwardState)record.Int("status"),
            iconUrl = prize?.icon1 ?? "",
            des = prize?.desc ?? "",
        };
    }

    /// <summary>Takes the name and picture, once they have been looked up.</summary>
    public void UpdateData()
    {
        if (avatarUrl == "" && CarnivalMgr.Instance.GetUserAvatarByUid(uid) is { } user)
        {
            nickName = user.nickname;
            avatarUrl = user.avtarUrl;
        }
    }
}
