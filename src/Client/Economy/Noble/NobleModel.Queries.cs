namespace Lumora.Client.Economy;

/// <summary>Queries about the rank: progress, privileges, gifts and sprite names. No server requests.</summary>
public sealed partial class NobleModel
{
    const int ExpPerYuan = 100,
        HighestBadge = 15;

    // ---- level and progress ----

    /// <summary>-1 until the server has sent it.</summary>
    public static int GetCurLevel() => Current.curLevel;

    public int GetCurrentLevel() => curLevel;

    public int GetPriviousLevel() => previousLevel;

    public int GetCurrentLevelExp() => curLevelExp;

    [CalledByPatches]
    public int GetSumExp() => curSumExp;

    public int GetMaxNobleLevel() => maxLevel;

    public bool IsReachMaxLevel() => curLevel >= maxLevel;

    public PrivilegeLevelData? GetPrivilegeLevelData(int level) => privilegeLevelDataDict.GetValueOrDefault(level);

    public int GetNextLevelTotalExpRequirement() => GetPrivilegeLevelData(curLevel + 1)?.exp ?? 0;

    public int GetExpToNextLevel() => GetPrivilegeLevelData(curLevel + 1)?.exp - curLevelExp ?? 0;

    public float GetCurExpPercentage()
    {
        var needed = GetNextLevelTotalExpRequirement();
        return IsReachMaxLevel() || needed <= 0 ? 1 : MathF.Min(1, (float)curLevelExp / needed);
    }

    /// <summary>Yuan still to recharge for the next level, rounded down, at least 1.</summary>
    public int GetNextLevelChargeNum() => Math.Max(1, GetExpToNextLevel() / ExpPerYuan);

    public int GetNextLevelChargeNumLength() => $"{GetNextLevelChargeNum()}".Length;

    /// <summary>The digit at a position, counted from the left; 0 where there is none.</summary>
    public int GetCertainPosValueInNum(int num, int pos)
    {
        var digit = $"{num}".ElementAtOrDefault(pos);
        return char.IsAsciiDigit(digit) ? digit - '0' : 0;
    }

    // ---- pictures ----

    public string GetNobleImgNameByLevel(int level) => level is >= 0 and <= HighestBadge ? $"pic_gz{level:00}" : "";

    public string GetNobleLevelImg(int num, bool isGoldenImg) =>
        num is < 0 or > 9 ? ""
        : isGoldenImg ? $"num_0{num}"
        : $"num_{num}";

    // ---- privileges ----

    /// <summary>A privilege's multiplier at the current level: at least 1, and 1 below level 1.</summary>
    public static int GetPrivilegeMulti(NoblePrivilegeID privilegeID) => GetCurLevel() <= 0 ? 1 : Math.Max(1, Current.ValueOf(privilegeID));

    /// <summary>A privilege's value at the current level if it is above 1; else 1, or 0 for the extra relief claims.</summary>
    public int GetPrivilegeMultibleByLevel(NoblePrivilegeID privilegeId) =>
        ValueOf(privilegeId) is > 1 and var value ? value
        : privilegeId == NoblePrivilegeID.救济金次数 ? 0
        : 1;

    public List<int> GetPrivilegeIndexListByLevel(int level) => [.. PrivilegesOf(level).Keys];

    [CalledByPatches]
    public int GetPrivilegeCount(int level) => PrivilegesOf(level).Count;

    /// <summary>The described privileges of a level, by ascending id.</summary>
    public (List<string> Texts, List<int> Ids) GetPrivilegeAllDescByLevel(int level)
    {
        var privileges = PrivilegesOf(level);
        List<int> ids = [.. privileges.Keys.Where(privilegeDescDataDict.ContainsKey).Order()];
        return ([.. ids.Select(id => privilegeDescDataDict[id].desc.Replace("{0}", $"{privileges[id]}"))], ids);
    }

    Dictionary<int, int> PrivilegesOf(int level) => GetPrivilegeLevelData(level)?.privilegeDict ?? [];

    int ValueOf(NoblePrivilegeID privilege) => PrivilegesOf(curLevel).GetValueOrDefault((int)privilege);

    // ---- gifts ----

    /// <summary>The catalogue's own entries, with their display counts set to this level's gift.</summary>
    public List<BaseItemInfo> GetPrivilegeRewardInfoByLevel(int level)
    {
        List<BaseItemInfo> gift = [];
        foreach (var (id, count) in GetPrivilegeLevelData(level)?.giftDict ?? [])
            if (ItemModel.Current.GetBaseItemInfoByID(id) is { } item)
            {
                item.SetDisplayCnt(count);
                gift.Add(item);
            }
        return gift;
    }

    public bool IsRewardClaimed(int level) => (gotapp & 1 << level - 1) != 0;

    public bool IsClaimableRewardExist() => UnclaimedLevels.Any();

    /// <summary>The lowest level with an unclaimed gift; the current level when there is none.</summary>
    public int GetLeastClaimableRewardLevel() => UnclaimedLevels.FirstOrDefault(curLevel);

    IEnumerable<int> UnclaimedLevels => Enumerable.Range(1, Math.Max(0, curLevel)).Where(level => !IsRewardClaimed(level));
}
