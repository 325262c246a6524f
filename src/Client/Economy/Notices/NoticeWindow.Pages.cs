/*
 * Fills the content area for the selected tabs. UpdateContent reads the tab lists and selectedTab,
 * so it has to run after they change, as Build and OnLeftTab do. ShowNotice then picks plain text,
 * the version page or the anti-addiction text for the notice side, while the activity side gets a
 * picture. The buttons act on the same state: OnCopy on the code that ShowText left, OnVerBtn on
 * the current version info, OnActivityImage on the selected activity.
 */
using System.Globalization;

namespace Lumora.Client.Economy;

/// <summary>What the selected tabs show: a text, the version page, or an activity's picture that leads somewhere.</summary>
public sealed partial class NoticeWindow
{
    /// <summary>The dress-up item to which the new year's picture leads.</summary>
    const int NewYearSuit = 101002;

    public SceneObject VersionGroup = null!,
        AwardGroup = null!,
        VerBtnShine = null!,
        YoungGroup = null!;
    public Text VersionTxt = null!,
        VerBtnTxt = null!,
        YoungTxt = null!,
        CommonTitle = null!,
        CommonTxt = null!;
    public NoticeAwardItem[] AwardsList = null!;
    public Button VerBtn = null!;
    public SceneObject CommonGroup = null!,
        CopyBtn = null!;
    public Text CopyTxt = null!;
    public ScrollView CommonScroller = null!;
    public Image ActivityImage = null!;

    /// <summary>
    /// Replaced by every ShowText call, so it belongs to the text shown last; when it is empty, the
    /// copy button is hidden.
    /// </summary>
    string codeToCopy = "";

    /// <summary>
    /// Null when the activity column is empty, because index 0 then finds no tab.
    /// </summary>
    ActivityVO? SelectedActivity => activityTabList.ElementAtOrDefault(selectedTab[ActivitySide])?.data;

    /// <summary>
    /// Fills both sides, whichever is shown, so OnTab can switch between them without another call.
    /// </summary>
    void UpdateContent()
    {
        // All three groups go off first, since ShowNotice only turns one on. With no notice tab
        // they stay off.
        VersionGroup.SetActive(false);
        YoungGroup.SetActive(false);
        CommonGroup.SetActive(false);
        if (noticeTabList.ElementAtOrDefault(selectedTab[NoticeSide]) is { } tab)
            ShowNotice(tab.GetTabTxt(), tab.data);
        ActivityImage.Object.SetActive(SelectedActivity != null);
        if (SelectedActivity is { } activity)
            ActivityImage.Sprite = "activity_" + activity.image;
    }

    void ShowNotice(string title, ActivityVO? entry)
    {
        // Tested before the titles, so a configured notice keeps its own text even if it is named
        // like a fixed page.
        if (entry != null)
            ShowText(title, entry.noticeContent);
        else if (title == NoticeManager.VersionTitle)
            ShowVersion();
        else if (title == YoungTitle)
        {
            YoungGroup.SetActive(true);
            YoungTxt.Value = Notices.Fangchenmi;
        }
        else
        {
            // Boards with the same title share one text: "A" and "B" are joined with a blank line
            // between them, in the order of boardDataList. The first that has a code supplies the
            // copy button.
            var boards = Boards(title);
            ShowText(title, string.Join("\n\n", boards.Select(board => board.content)), boards.Find(board => board.copy != "")?.copy ?? "");
        }
    }

    void ShowText(string title, string text, string code = "")
    {
        const float Margin = 15,
            RoomBelow = 100;
        CommonGroup.SetActive(true);
        CommonTitle.Value = title;
        CommonTxt.Value = text;
        CopyBtn.SetActive(code != "");
        CopyTxt.Value = "复制 " + code;
        codeToCopy = code;
        // Measured after the text is set and at the present width, since both decide the height.
        var height = CommonTxt.Transform.Height = CommonTxt.Measure(CommonTxt.Transform.Width).Y;
        // A glide left from the former text would otherwise carry the new one away from its start.
        CommonScroller.StopMovement();
        // Scrolls only if the text and its margin exceed the view: in a view of 400, a text of 380
        // needs 395 and stays fixed, while one of 390 needs 405 and scrolls.
        CommonScroller.Vertical = height + Margin > CommonScroller.Transform.Height;
        CommonScroller.Content.Height = height + RoomBelow;
        CommonScroller.Content.AnchoredPosition = default;
    }

    /// <summary>Not by <see cref="CopiedTexts"/>: the lobby is to redeem the code that it finds on the clipboard.</summary>
    void OnCopy()
    {
        Stage.Host.System.Clipboard = codeToCopy;
        GameUtils.ToastTips("复制成功");
    }

    void ShowVersion()
    {
        if (Notices.versionInfo is not { } info)
            return;
        VersionGroup.SetActive(true);
        VersionTxt.Value = info.updateContent ?? "";
        NoticeAwardItem.Show(AwardsList, info.updateAward ?? "");
        (VerBtnTxt.Value, var button) =
            info.canUpdate ? ("更新并领取", Statistic.NoticeButton.Start)
            : info.canAward ? ("领 取", Statistic.NoticeButton.Claim)
            : ("已领取", Statistic.NoticeButton.Claimed);
        // An update comes before an award in the label above, and OnVerBtn tests in the same
        // order, so the label and the action agree.
        VerBtn.Interactable = info.canUpdate || info.canAward;
        VerBtnShine.SetActive(VerBtn.Interactable);
        // Hidden only on the account's first version with no update waiting.
        AwardGroup.SetActive(info.canUpdate || !Notices.hideVersionReward);
        Statistic.VersionNoticeShown(button);
    }

    void OnVerBtn()
    {
        if (Notices.versionInfo is { canUpdate: true })
        {
            Statistic.VersionNoticeButton(Statistic.NoticeButton.Start);
            AppStore.Open();
        }
        else if (Notices.versionInfo is { canAward: true })
        {
            Statistic.VersionNoticeButton(Statistic.NoticeButton.Claim);
            Notices.GetVersionAward();
        }
        else
            Statistic.VersionNoticeButton(Statistic.NoticeButton.Claimed);
    }

    void OnActivityImage()
    {
        // For this id the configured jump is ignored. The window closes in every case, even if the
        // jump leads nowhere.
        if (SelectedActivity is { id: SpecialConfigMgr.NewYearID })
            NewSkinMgr.Instance.OpenWindow(UserClothMgr.Instance.GetItem(NewYearSuit));
        else if (SelectedActivity is { } activity)
            Jump(activity.jump, activity.jumpParam);
        OnClickClose();
    }

    /// <summary>Leads where an activity's picture points.</summary>
    /// <param name="kind">1 for a game's rooms or a window, 2 for a match, 3 for the skins, 4 for a window.</param>
    static void Jump(int kind, string parameter)
    {
        // The order matters: the two-part forms of kinds 1 and 4 must be tried before the case
        // that takes the whole parameter as a window key. A combination that fits no case does
        // nothing.
        switch (kind, parameter.Split(','))
        {
            // Needs exactly one comma. "5,12" opens game 12 and ignores the 5; a second part that
            // is no number falls back to 0.
            case (1, [_, var game]):
                QuickStartNewMgr.Instance.OpenNewHallMain((GameType)(Number(game) ?? 0));
                break;
            // The whole parameter must be one integer, so "3,4" starts no match.
            case (2, _) when Number(parameter) is { } subType:
                QuickStartNewMgr.Instance.HallQuickStart(CategoryInfo.CreateWithSubType(subType), false);
                break;
            case (3, _):
                Statistic.SkinShopFromNotice();
                NewSkinMgr.Instance.OpenWindow(null);
                break;
            case (4, [var key, var datum]):
                // A number is handed over as an int and anything else as text; the cast to object
                // lets both share one expression.
                OpenKnownWindow(key, (object?)Number(datum) ?? datum);
                break;
            case (1 or 4, _):
                OpenKnownWindow(parameter);
                break;
        }

        static int? Number(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
    }

    /// <summary>The key comes from the server and is also a template path, so only known keys are opened.</summary>
    static void OpenKnownWindow(string key, params object?[] data)
    {
        if (WindowConst.All.Contains(key))
            App.WindowManager.Open(key, data);
    }
}
