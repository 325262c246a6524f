/*
 * Draws everything from one number, the chosen stars: Open resets it and fits the service buttons
 * to platform and channel, a star click changes it, and UpdateView then rebuilds hint, caption,
 * stars and remarks. OnCommit tests the rating, the limit and any required text before Send posts
 * them. The texts come from FeedBackMgr; if it has no configuration yet, Open requests it, and
 * OnFormLoaded has to be called on arrival to redraw and to give the warning that Open left out.
 */
namespace Lumora.Client.Economy;

/// <summary>The player rates the game with stars, ticks remarks, and may add a text and a contact.</summary>
public sealed class FeedBackWindow : BaseWindow
{
    const float RedFrameTime = 1.8f;
    const string NoneLeft = "今日评价次数已用完！";

    public Text Comment = null!;
    public Image[] StarBtns = null!;
    public Transform FeedItemList = null!;
    public Template ItemPrefab = null!;
    public TextInput FeedbackText = null!,
        WechatText = null!;
    public SceneObject RedFrame = null!,
        remarksHint = null!;

    /// <summary>The ways to reach the customer service, for iOS, official, huawei, oppo, vivo and vivoad.</summary>
    public SceneObject[] ChannelGrpList = null!;

    /// <summary>The buttons of each layout.</summary>
    public SceneObject[] chatBtn = null!,
        copyBtn = null!,
        callBtn = null!;

    readonly List<FeedBackItem> labelItems = [];
    /// <summary>
    /// Index of the clicked star plus one, 0 before a click. A click on index 2 gives 3, which
    /// lights indexes 0 to 2 and still counts as a low rating.
    /// </summary>
    int selectStar;

    static FeedBackMgr Form => FeedBackMgr.Instance;
    static ClientSettings Service => Stage.Current.Single<ClientSettings>();
    /// <summary>
    /// False for 0 as well, so the positive hint stands in the text field until a star is chosen.
    /// </summary>
    bool IsLowRating => selectStar is >= 1 and <= 3;

    /// <summary>The player's place in <see cref="ChannelGrpList"/>.</summary>
    static int ChannelLayout =>
        (App.DeviceManager.GetRunningPlatform(), Android.GetChannel()) switch
        {
            (RunningPlatform.Ios or RunningPlatform.Unknown, _) or (not RunningPlatform.Android, "ios") => 0,
            (_, AndroidChannel.HUAWEI) => 2,
            (_, AndroidChannel.OPPO) => 3,
            (_, AndroidChannel.VIVO) => 4,
            (_, AndroidChannel.VIVOAD) => 5,
            _ => 1,
        };

    public override void Open(object?[] data)
    {
        base.Open(data);
        for (var i = 0; i < ChannelGrpList.Length; i++)
            ChannelGrpList[i].SetActive(i == ChannelLayout);
        Show(chatBtn, GameUtils.HasCustomService);
        Show(copyBtn, Service.ServiceAccount.Length > 0);
        Show(callBtn, Service.ServicePhone.Length > 0);
        // Hidden only for the pair of Android and the Huawei channel; Send then passes on whatever
        // the field holds.
        WechatText.Object.SetActive(
            (App.DeviceManager.GetRunningPlatform(), Android.GetChannel()) is not (RunningPlatform.Android, AndroidChannel.HUAWEI)
        );
        // Has to come before UpdateView, which reads it to clear the stars and remarks.
        selectStar = 0;
        HideRedFrame();
        UpdateView();
        // A notice can open this window directly, before the form has been requested.
        if (!Form.HasFeedbackConfig)
            MahjongHttpCmd.GetFeedbackConfig();
        else
            WarnOfLimit();
    }

    static void Show(SceneObject[] buttons, bool isSetUp)
    {
        foreach (var button in buttons)
            button.SetActive(isSetUp);
    }

    /// <summary>The form has arrived after the window opened.</summary>
    public void OnFormLoaded()
    {
        UpdateView();
        WarnOfLimit();
    }

    static void WarnOfLimit()
    {
        if (!Form.IsCommitable())
            GameUtils.ToastTips(NoneLeft);
    }

    public void UpdateView()
    {
        // An empty hint is not assigned, so the placeholder that was there stays.
        if ((IsLowRating ? Form.GetPassiveText() : Form.GetPositiveText()) is not "" and var hint)
            FeedbackText.Placeholder = hint;
        // With no star the index is -1, for which ElementAtOrDefault gives null, so the request to
        // click a star appears. It also appears when the form has fewer texts than the rating
        // needs; 3 stars read index 2.
        Comment.Value = Form.GetStarContext().ElementAtOrDefault(selectStar - 1) ?? "请您点击星星评价！";
        for (var i = 0; i < StarBtns.Length; i++)
            StarBtns[i].Sprite = i < selectStar ? "pic_xing" : "bg_xing";
        // Rows and list are emptied together, because Send collects the ticked keys from
        // labelItems. Each redraw therefore drops the ticks.
        App.DisplayUtils.RemoveAllChild(FeedItemList);
        labelItems.Clear();
        remarksHint.SetActive(selectStar == 0);
        if (selectStar == 0)
            return;
        foreach (var remark in IsLowRating ? Form.GetPassiveConfig() : Form.GetPositiveConfig())
        {
            labelItems.Add(ItemPrefab.Instantiate<FeedBackItem>(FeedItemList));
            labelItems[^1].SetData(remark.key, remark.value);
        }
    }

    void OnClickStar(int index)
    {
        selectStar = index + 1;
        // The list is about to be replaced, so it returns to its start instead of keeping the old
        // scroll offset.
        FeedItemList.AnchoredPosition = default;
        UpdateView();
    }

    void OnCommit()
    {
        if (selectStar == 0)
        {
            GameUtils.ToastTips("请对游戏做出评价或反馈");
            return;
        }
        // A used-up limit sends nothing but still goes on to close the window and store the
        // setting below. Only a missing star or a missing required text returns early and keeps
        // the window open.
        if (!Form.IsCommitable())
            GameUtils.ToastTips(NoneLeft);
        else if (Form.GetForceContent() && IsLowRating && FeedbackText.Value == "")
        {
            RedFrame.SetActive(true);
            InvokeLater(HideRedFrame, RedFrameTime);
            GameUtils.ToastTips("请输入具体的反馈内容");
            return;
        }
        else
            Send();
        OnClickClose();
        GameUtils.SetLocalStorage(FeedbackConst.SaveKeyAutoShow, FeedbackConst.SaveStateDisable);
    }

    void Send()
    {
        // The ticked keys travel as one string: 3 and 7 give "3,7", and no tick gives an empty
        // one.
        MahjongHttpCmd.CommitFeedback(
            new()
            {
                ["uid"] = GameContext.Uid,
                ["star"] = selectStar,
                ["ids"] = string.Join(',', labelItems.Where(item => item.GetIsSelect()).Select(item => item.GetKey())),
                ["content"] = FeedbackText.Value,
                ["wechatId"] = WechatText.Value,
            }
        );
        // Emptied only after the request has read both fields. The thanks follow at once, without
        // waiting for an answer.
        FeedbackText.Value = WechatText.Value = "";
        GameUtils.ToastTips("感谢您的评价！");
    }

    void HideRedFrame() => RedFrame.SetActive(false);

    void OnChangeFeedback() => HideRedFrame();

    void OnCopy()
    {
        CopiedTexts.Copy(Service.ServiceAccount);
        GameUtils.ToastTips("复制成功");
    }

    /// <summary>A desktop cannot dial.</summary>
    void OnCall() => GameUtils.ToastTips($"客服电话：{Service.ServicePhone}", 5);

    void OnCustomService() => GameUtils.CustomService();
}
