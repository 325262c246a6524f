namespace Lumora.Client.Economy;

// Below the list: the player's own result and how many prizes were claimed.
public sealed partial class CarnivalRewardListCompt
{
    /// <summary>The hint shows when the list is scrolled so near to its end.</summary>
    const float HintDistance = 50;

    /// <summary>Distances of the list from the panel's edge, and from its bottom where a line stands below the list.</summary>
    const float Edge = 10,
        Foot = 38;

    /// <summary>The scale of the prize's picture: of the top prize, and of any other.</summary>
    const float TopPrizeScale = 0.7f,
        PrizeScale = 0.9f;

    /// <summary>A record without one of these is not complete yet.</summary>
    static readonly string[] ownRecordKeys = ["fid", "award_id", "level", "status"];

    // Missing where the list stands without the player's own result.
    public SceneObject? recordGroup;
    public Text? awardTxt;
    public AsyncImage? awardImg;
    public Text leftTips = null!;

    /// <summary>The player's own prize of the period.</summary>
    CarnivalMyRewardRecordData? myRewardRecordData;

    /// <summary>Big prizes that were claimed, and that were not; null until the server has said.</summary>
    int? gotCount,
        notGotCount;
    bool hasShowLimitTips;

    void ResetRecordGroup()
    {
        myRewardRecordData = null;
        gotCount = notGotCount = null;
        hasShowLimitTips = false;
        leftTips.Value = "";
        recordGroup?.SetActive(false);
        LeaveFoot(false);
    }

    /// <summary>The list ends at the panel's edge, or above the line that holds a hint or the link to the compact list.</summary>
    void LeaveFoot(bool hint) => scroll.Transform.Fill(Edge, hint || recordGroup != null ? Foot : Edge, Edge, Edge);

    void TakeSummary(JsonObject page)
    {
        if (page.Object("my_check_record") is { } own && ownRecordKeys.All(own.ContainsKey))
            myRewardRecordData = CarnivalMyRewardRecordData.Read(own);
        gotCount ??= page.Object("award_got_info")?.Sum(count => count.Value.AsInt());
        notGotCount ??= page.Object("award_not_got_info")?.Sum(count => count.Value.AsInt());
    }

    void UpdateRecordGroup()
    {
        if (Manager.carnivalInfo == null)
            return;
        if (IsCurrent)
        {
            UpdateLimitHint();
            return;
        }
        var got = gotCount ?? 0;
        leftTips.Object.SetActive(notGotCount >= 1);
        LeaveFoot(notGotCount >= 1);
        leftTips.Value = $"{fid:00}期大奖共{notGotCount + got}份，已领取{got}份，过期大奖将自动转到{fid + 1:00}期";
        if (!hasPullData || recordGroup == null || awardTxt == null || awardImg == null)
            return;
        recordGroup.SetActive(true);
        var prize = myRewardRecordData == null ? null : Manager.GetConfigById(myRewardRecordData.award_id);
        awardImg.Object.SetActive(prize != null);
        if (myRewardRecordData is not { } own)
        {
            awardTxt.Value = $"您未参加{fid:00}期抽奖，无中奖信息~";
            return;
        }
        if (prize != null)
            ItemPicture.ShowAtNaturalSize(awardImg, prize.icon, own.level == 1 ? TopPrizeScale : PrizeScale);
        var opening = own.status == MyRecordStatus.GOT ? "恭喜您成功领取在" : "很遗憾，您未及时领取在";
        var name = prize == null ? $"{own.award_id}" : $"{HighlightedOnDark($"<size=32>{prize.desc}</size>")}";
        awardTxt.Value = $"{opening}{HighlightedOnDark($"{fid:00}期")}抽中的\n{name}";
    }

    void UpdateLimitHint()
    {
        var atLimit = isHideUserInfo && datas.Count >= limitShowCount && PastBottom >= -HintDistance;
        leftTips.Value = "查询兑奖后显示全部信息";
        leftTips.Object.SetActive(atLimit);
        if (!atLimit || hasShowLimitTips)
            return;
        hasShowLimitTips = true;
        LeaveFoot(true);
        Statistic.CarnivalClick(Statistic.CarnivalButton.EndOfList);
    }
}
