/*
 * Draws what NobleModel knows into the widgets of the noble window. GameNobleMainWindow drives it:
 * ShowBadge and ShowBar take their values from the caller, so that a rank-up can be animated,
 * while ShowNextLevel and ShowLevel read the model themselves. Nothing is remembered between
 * calls, so each change of rank, experience or claimed gifts needs another call.
 */
namespace Lumora.Client.Economy;

/// <summary>The widgets of the noble window, and how they show the rank and one level.</summary>
public sealed class GameNobleMainWindowView : Component
{
    const float BarMargin = 25,
        DigitWidth = 19,
        YuanOffset = 24;

    // The player's rank.
    public Image NobleImg = null!,
        ExpNobleLevelFirstImg = null!,
        ExpNobleLevelSecondImg = null!;
    public Transform ExpBgImgRect = null!,
        ExpImgRect = null!,
        ExpYuanImgRectTransform = null!;
    public Text ExpProgressTxt = null!,
        MaxLevelExpTxt = null!;
    public SceneObject ExpGroup = null!,
        MaxLevelGroup = null!;
    /// <summary>
    /// Ordered from left to right, since place i shows digit i counted from the left.
    /// </summary>
    public List<Image> nextLevelExpNumImageList = [];

    // The level being looked at.
    public SceneObject Level10Group = null!,
        LevelLessThan10Group = null!,
        PreviousBtn = null!,
        NextBtn = null!;
    public Image NobleLevelImg = null!,
        NobleLevelTxtImg = null!,
        NobleLevelTxtImg1 = null!,
        NobleLevelTxtImg2 = null!;
    public List<Text> curDisplayLevelDescTextList = [];
    /// <summary>
    /// Runs parallel to curDisplayLevelDescTextList: both are read with the same index, so this
    /// list needs a mark for each text shown.
    /// </summary>
    public List<SceneObject> newImageList = [];
    public List<GameNobleRewardItem> nobleRewardItemList = [];
    public SceneObject ClaimRewardButton = null!,
        NotClaimableBgImg = null!,
        HasClaimedTxt = null!,
        NotReachLevelTxt = null!;

    static NobleModel Noble => NobleModel.Current;

    public void ShowBadge(int level) => DisplayUtils.SetSpriteName(Noble.GetNobleImgNameByLevel(level), NobleImg);

    /// <param name="share">0 to 1.</param>
    public void ShowBar(float share)
    {
        // The margin comes off before scaling: a background 425 wide at share 0.5 gives 0.5 * (425
        // - 25) = 200.
        ExpImgRect.Width = share * (ExpBgImgRect.Width - BarMargin);
        ExpImgRect.Object.SetActive(share > 0);
    }

    /// <summary>Shows the experience and what is still to recharge for the next level.</summary>
    public void ShowNextLevel()
    {
        ExpGroup.SetActive(!Noble.IsReachMaxLevel());
        MaxLevelGroup.SetActive(Noble.IsReachMaxLevel());
        ExpProgressTxt.Value = $"{Noble.GetCurrentLevelExp()}/{Noble.GetNextLevelTotalExpRequirement()}";
        MaxLevelExpTxt.Value = $"当前经验值: {HighlightedOnDark(Noble.GetCurrentLevelExp())}";
        var digits = Math.Min(Noble.GetNextLevelChargeNumLength(), nextLevelExpNumImageList.Count);
        // The yuan sign moves along behind the last digit: for 250 yuan, 3 * 19 + 24 = 81.
        ExpYuanImgRectTransform.AnchoredPosition = ExpYuanImgRectTransform.AnchoredPosition with { X = digits * DigitWidth + YuanOffset };
        for (var i = 0; i < nextLevelExpNumImageList.Count; i++)
        {
            nextLevelExpNumImageList[i].Object.SetActive(i < digits);
            ShowDigit(nextLevelExpNumImageList[i], Noble.GetNextLevelChargeNum(), i, golden: true);
        }
        var next = Noble.GetCurrentLevel() + 1;
        ShowDigit(ExpNobleLevelFirstImg, next, 0, golden: true);
        ShowDigit(ExpNobleLevelSecondImg, next, 1, golden: true);
        // For level 10 the images show 1 and 0; for level 9 the second would show a stray 0, so it
        // is hidden.
        ExpNobleLevelSecondImg.Object.SetActive(next > 9);
    }

    /// <summary>Shows a level's number, privileges, gift and buttons; what exceeds the template's places is left out.</summary>
    public void ShowLevel(int level)
    {
        DisplayUtils.SetSpriteName(Noble.GetNobleImgNameByLevel(level), NobleLevelImg);
        Level10Group.SetActive(level > 9);
        LevelLessThan10Group.SetActive(level < 10);
        // The single digit and both digits of the pair are filled regardless, as only the group
        // chosen above is visible.
        ShowDigit(NobleLevelTxtImg, level, 0, golden: false);
        ShowDigit(NobleLevelTxtImg1, level, 0, golden: false);
        ShowDigit(NobleLevelTxtImg2, level, 1, golden: false);
        ShowPrivileges(level);
        ShowGift(level);
        NextBtn.SetActive(level < Noble.GetMaxNobleLevel());
        PreviousBtn.SetActive(level > 1);
    }

    static void ShowDigit(Image image, int number, int position, bool golden) =>
        image.Sprite = Noble.GetNobleLevelImg(Noble.GetCertainPosValueInNum(number, position), golden);

    void ShowPrivileges(int level)
    {
        var (texts, ids) = Noble.GetPrivilegeAllDescByLevel(level);
        var previous = Noble.GetPrivilegeIndexListByLevel(level - 1);
        for (var i = 0; i < curDisplayLevelDescTextList.Count; i++)
        {
            curDisplayLevelDescTextList[i].Object.SetActive(i < texts.Count);
            if (i >= texts.Count)
                continue;
            curDisplayLevelDescTextList[i].Value = texts[i];
            // Compares ids only, so a privilege whose value merely grew is not marked new. Level 1
            // gets no marks, having no earlier level to differ from.
            newImageList[i].SetActive(level != 1 && !previous.Contains(ids[i]));
        }
    }

    void ShowGift(int level)
    {
        // These are the shared catalogue entries with their counts just overwritten, so the rows
        // must be filled before another level's gift is fetched.
        var gift = Noble.GetPrivilegeRewardInfoByLevel(level);
        for (var i = 0; i < nobleRewardItemList.Count; i++)
        {
            nobleRewardItemList[i].Object.SetActive(i < gift.Count);
            if (i < gift.Count)
                nobleRewardItemList[i].UpdateData(gift[i]);
        }
        // Claimed takes precedence over reached: a claimed gift still reads as claimed if the rank
        // is now below its level.
        var claimed = Noble.IsRewardClaimed(level);
        var reached = Noble.GetCurrentLevel() >= level;
        ClaimRewardButton.SetActive(!claimed && reached);
        NotClaimableBgImg.SetActive(claimed || !reached);
        HasClaimedTxt.SetActive(claimed);
        NotReachLevelTxt.SetActive(!claimed && !reached);
    }
}
