/*
 * Draws the days, their rewards and the main button from two inputs that may arrive in either
 * order: the state held by SignManager and the rewards read from the configuration. ShowState
 * copies the state into award_num and signin_num, OnConfig fills the rewards, and each calls
 * UpdateView only once there are rewards to draw. UpdateView marks the slots as claimed or due and
 * ends with Refresh, which fills in the amounts. The tick feeds IsDoubled, which sets both the
 * amounts shown and the kind of claim that the button makes.
 */
namespace Lumora.Client.Economy;

/// <summary>The seven days of the sign-in and the button that claims all that are due. This file draws them.</summary>
public sealed partial class SignWindow : BaseWindow
{
    /// <summary>
    /// The day index 6. Slots 6 and 7 both belong to it, so code that goes through the slots caps
    /// the day with Math.Min.
    /// </summary>
    const int LastDay = SignInfo.Days - 1;
    const string ClaimButton = "signin_btn_01_01",
        PlayButton = "signin_btn_01_02";

    // One slot a day; the last day has two.
    public AsyncImage[] ImgReward = null!;
    public Text[] TxtRewardNum = null!;
    public SceneObject[] ImgGeted = null!,
        ImgDouble = null!,
        RewardEffectCircle = null!;

    /// <summary>
    /// Indexed by day and not by slot, unlike the arrays above; the two slots of the last day set
    /// the same entry to the same value.
    /// </summary>
    public SceneObject[] ImgCan = null!;
    public Image ImgBtnGet = null!;
    public Text CheckBox1txt = null!;
    public SceneObject BtnSpine = null!,
        CheckBox1 = null!,
        CheckBox1Select = null!,
        TxtLoading = null!,
        ContentGroup = null!;

    /// <summary>
    /// Empty until the configuration has been read; until then UpdateView is not called and the
    /// loading text stays.
    /// </summary>
    List<List<SignData>> rewards = [];
    int award_num,
        signin_num;

    static bool IsMember => App.HyManager.GetIsHy();
    bool IsDue => award_num < signin_num;
    bool IsTicked => CheckBox1Select.ActiveSelf;

    /// <summary>A member always gets double, without a video. His tick only says so.</summary>
    bool IsDoubled => IsMember || IsTicked;

    public override void Open(object?[] data)
    {
        base.Open(data);
        // A share time left from an earlier opening would let OnFocus claim a double reward on the
        // next return to the game.
        lastShareTime = 0;
        // Has to come before the statistic and InitVisible, since both the report and Refresh use
        // the counts copied here.
        ShowState();
        Statistic.SignInShown(signin_num);
        InitVisible();
        ConfigCenter.Instance.GetConfigByName(ConfigConst.AppActivity, OnConfig);
        Listen(HttpMsg.APP_DAILY_SIGNIN_GET_REWARD, OnClaimed);
        Listen(EventConst.ApplicationFocus, OnFocus);
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        App.MessageCenter.Dispatch(EventConst.UpdateHallLeft);
        App.PopWindowManager.CloseActivity(PopWindowType.SignWindow);
        App.FirePowerMgr.CheckAfterClosing();
    }

    /// <summary>Draws the days as the server has last reported them, which changes at midnight.</summary>
    public void ShowState()
    {
        // Without an answer from the server a blank SignInfo stands in: zero days signed in and
        // zero claimed, so nothing is due and the play button shows.
        var info = App.SignManager.signInfo ?? new();
        award_num = info.award_num;
        signin_num = info.signin_num;
        UpdateDownBtn();
        if (rewards.Count > 0)
            UpdateView();
    }

    void InitVisible()
    {
        TxtLoading.SetActive(true);
        ContentGroup.SetActive(false);
        CheckBox1txt.Value = IsMember ? "领取双倍奖励" : "看视频领取双倍奖励";
        // Box and caption both toggle the tick, so both are disabled for a member, whose tick must
        // stay on.
        foreach (var part in new[] { CheckBox1, CheckBox1txt.Object })
            part.GetComponent<Button>()!.Interactable = !IsMember;
        ChoiceMark.Show(CheckBox1.GetComponent<Image>()!, (CheckBox1Select.GetComponent<Image>()!, "check-on"), !IsMember);
        WelfareCenterWindow.OnCloseVideo(closed =>
        {
            if (!this.IsAlive())
                return;
            CheckBox1.SetActive(!closed);
            CheckBox1txt.Object.SetActive(!closed);
            // A hidden box is also unticked, so that only members still get double. Otherwise a
            // member is ticked regardless of storage, and another player gets the choice last
            // stored.
            CheckBox1Select.SetActive(!closed && (IsMember || App.LocalStorage.GetBool(LocalStorageKey.SignViewDouble)));
            Refresh();
        });
    }

    void OnConfig(string text)
    {
        if (!this.IsAlive())
            return;
        rewards = SignData.ReadDays(text, "loginAwardNew");
        if (rewards.Count > 0)
            UpdateView();
    }

    /// <summary>Null for a slot that the configuration leaves empty.</summary>
    SignData? RewardIn(int slot) => rewards.ElementAtOrDefault(Math.Min(slot, LastDay))?.ElementAtOrDefault(slot > LastDay ? 1 : 0);

    void UpdateView()
    {
        for (var slot = 0; slot < ImgReward.Length; slot++)
        {
            var day = Math.Min(slot, LastDay);
            // With signin_num 5 and award_num 3, the day indexes 0 to 2 are claimed, 3 and 4 are
            // due, and 5 and 6 are neither.
            var claimed = day < signin_num && day < award_num;
            var due = day < signin_num && !claimed;
            ImgCan[day].SetActive(due);
            RewardEffectCircle[slot].SetActive(due);
            ImgGeted[slot].SetActive(claimed);
            ImgReward[slot].Alpha = TxtRewardNum[slot].Alpha = claimed ? 0.5f : 1;
        }
        TxtLoading.SetActive(false);
        ContentGroup.SetActive(true);
        Refresh();
    }

    /// <summary>Shows what was paid for the claimed days, and what the others bring with and without the tick.</summary>
    void Refresh()
    {
        for (var slot = 0; slot < TxtRewardNum.Length; slot++)
        {
            var reward = RewardIn(slot);
            var day = Math.Min(slot, LastDay);
            // An unclaimed day worth 500 shows 1000 while IsDoubled holds and 500 otherwise. For a
            // claimed day the factor comes from the server's record, or is 1 without one, so the
            // tick does not alter it.
            var times =
                day < award_num ? App.SignManager.signInfo?.TimesPaid(day) ?? 1
                : IsDoubled ? 2
                : 1;
            ImgDouble[slot].SetActive(reward != null && times == 2);
            if (reward == null)
            {
                TxtRewardNum[slot].Value = "";
                ItemPicture.Show(ImgReward[slot], "");
                continue;
            }
            // Widened before multiplying, so that doubling a large int cannot overflow.
            var amount = (long)reward.num * times;
            TxtRewardNum[slot].Value = App.StringUtils.ConvertToChineseUnit(amount);
            ItemPicture.ShowMoney(ImgReward[slot], reward.icon, (RewardType)reward.type, amount);
        }
    }

    void UpdateDownBtn()
    {
        // BtnGetHandler tests the same IsDue to choose between claiming and starting a game, so
        // picture and action must change together.
        ImgBtnGet.Sprite = IsDue ? ClaimButton : PlayButton;
        BtnSpine.SetActive(IsDue);
    }

    void CheckBox1Handler()
    {
        // The toggle goes first, so that IsTicked already has the new value when it is stored.
        CheckBox1TxtHandler();
        App.LocalStorage.SetBool(LocalStorageKey.SignViewDouble, IsTicked);
    }

    /// <summary>The caption sets the tick for this time only; the box also stores it.</summary>
    void CheckBox1TxtHandler()
    {
        CheckBox1Select.SetActive(!IsTicked);
        Refresh();
    }
}
