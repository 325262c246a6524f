/*
 * Checks a player's identity number locally, sends it for verification and leads on to the reward.
 * ShowRealName draws the window from the shared state in NoticeManager, and OnRealBtn chooses its
 * action from that same state, so the two must keep the same order of cases. Verify lets only an
 * adult's number reach the server. OnRealNameAuth writes the answer back into the shared state,
 * then closes the window, leaves it as it is or redraws it.
 */
using System.Globalization;

namespace Lumora.Client.Login;

/// <summary>Asks for name and identity number: only adults may play. Nothing typed here is ever logged.</summary>
public sealed class RealNameWindow : BaseWindow
{
    // What CheckYoungCode returns.
    const int Empty = 0,
        WrongLength = 1,
        NoDate = 2,
        Minor = 10,
        Adult = 99;

    // The server's verifyState, awardState and error code.
    const int NoState = -2, // the answer names none
        Unverified = 0,
        Verifying = 1,
        Verified = 2;
    const int Unclaimed = 0,
        Claimed = 1;
    const int WrongData = 2543;
    const int AdultYears = 18;

    public SceneObject InfoGroup = null!,
        LastRealInfo = null!,
        AwardGroup = null!;
    public TextInput RealName = null!,
        RealCode = null!;
    public Button RealBtn = null!;
    public Text RealBtnTxt = null!;
    public NoticeAwardItem[] AwardsList = null!;

    /// <summary>
    /// Read anew on each use and possibly null, so methods that need several values take one local
    /// copy.
    /// </summary>
    static RealNameInfo? Info => App.NoticeManager.realNameInfo;

    public override void Open(object?[] data)
    {
        base.Open(data);
        this.Sort(true, 100, WindowSorting.TopLayer); // above whatever is open
        Statistic.RealNameShown();
        ShowRealName();
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        App.PopWindowManager.CloseActivity(PopWindowType.RealNameWindow);
    }

    /// <summary>
    /// Starts with button and verified panel hidden; without a known state, or with one that no
    /// case covers, they stay so.
    /// </summary>
    public void ShowRealName()
    {
        RealBtn.Object.SetActive(false);
        LastRealInfo.SetActive(false);
        AwardGroup.SetActive(NoticeAwardItem.Show(AwardsList, Info?.idCardAward ?? "") > 0);
        if (Info is not { } info)
            return;
        // Relies on the SetActive above: the group is active only if at least one valid reward was
        // shown. It decides whether captions speak of claiming.
        var rewarded = AwardGroup.ActiveSelf;
        var canClaim = rewarded && info.awardState != Claimed;
        // Checked first, so a claimed reward wins whatever verifyState says.
        if (info.awardState == Claimed)
            ShowButton(Statistic.NoticeButton.Claimed, rewarded ? "已领取" : "已认证", done: true);
        else if (info.verifyState == Verified && info.awardState == Unclaimed)
            ShowButton(Statistic.NoticeButton.Claim, rewarded ? "领  取" : "已认证", done: true);
        else if (info.verifyState is Unverified or Verifying)
            ShowButton(
                info.verifyState == Unverified ? Statistic.NoticeButton.Start : null,
                rewarded ? "认证并领取" : "认  证",
                done: false
            );

        void ShowButton(Statistic.NoticeButton? offered, string caption, bool done)
        {
            if (offered is { } button)
                Statistic.RealNameButtonShown(button);
            RealBtn.Object.SetActive(true);
            RealBtnTxt.Value = caption;
            // Only a verified player with a reward still to claim gets the primary style among the
            // finished states. For example, verifyState 2 and awardState 0 without any valid
            // reward gives the quiet one.
            RealBtn.Style = done && !canClaim ? "quiet-disabled" : "primary";
            LastRealInfo.SetActive(done);
            InfoGroup.SetActive(!done);
        }
    }

    void OnRealBtn()
    {
        if (Info is not { } info)
            return;
        if (info.awardState == Claimed)
            Leave(Statistic.NoticeButton.Claimed);
        else if (info.verifyState == Verified && info.awardState == Unclaimed)
        {
            App.NoticeManager.GetRealNameAward();
            Leave(Statistic.NoticeButton.Claim);
        }
        else
            Verify();

        void Leave(Statistic.NoticeButton pressed)
        {
            Statistic.RealNameButton(pressed);
            App.WindowManager.CloseWindow(this);
        }
    }

    /// <summary>
    /// Stops at any result but Adult. Only Minor needs a dialog here, because CheckYoungCode has
    /// already shown a toast for the other failures.
    /// </summary>
    void Verify()
    {
        var age = CheckYoungCode();
        if (age != Adult)
        {
            Statistic.RealNameChecked(accepted: false);
            if (age == Minor)
                GameUtils.ShowSysTipsNew(
                    PopUpType.NORMAL,
                    "亲爱的用户，因您提供的实名信息属于未成年人，我们将无法为您提供游戏服务，您可以核实后再次认证哦~如有不便，敬请谅解！",
                    sureCallBack: () => { }
                );
            return;
        }
        Statistic.RealNameButton(Statistic.NoticeButton.Start);
        App.MessageCenter.AddListenerByTarget(HttpMsg.REAL_NAME_AUTH, OnRealNameAuth, this);
        MahjongHttpCmd.RealNameAuth(RealCode.Value, RealName.Value);
        GameUtils.SetLocalStorage("RealNameTimes", "1");
    }

    /// <summary>Reads the birthday in the identity number that was typed. A malformed number shows a toast.</summary>
    public int CheckYoungCode()
    {
        var code = RealCode.Value.Trim();
        if (code.Length == 0)
            return Tell("身份证号码不能为空！", Empty);
        if (code.Length is not (15 or 18))
            return Tell("身份证号码为15位或18位，请检查！", WrongLength);
        // The birthday follows the six digits of the place. The old number leaves out the century.
        var born = code.Length == 18 ? code.Substring(6, 8) : "19" + code.Substring(6, 6);
        // An 18-digit number yields eight digits such as "20080615"; a 15-digit one yields six, so
        // "800615" becomes "19800615". Exact parsing also rejects impossible days such as
        // "20080230".
        if (!DateOnly.TryParseExact(born, "yyyyMMdd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var birthday))
            return Tell("信息错误", NoDate);
        // Compared part by part: a 29 February birthday is not reached on 28 February.
        var today = Stage.Clock.WallClock().LocalDateTime;
        // Tuples compare year first, then month, then day. For a birthday on 15 June 2008, 14 June
        // 2026 gives (2008, 6, 14), which is smaller, so Minor; a day later the parts are equal
        // and the result is Adult.
        return (today.Year - AdultYears, today.Month, today.Day).CompareTo((birthday.Year, birthday.Month, birthday.Day)) >= 0
            ? Adult
            : Minor;

        static int Tell(string text, int result)
        {
            GameUtils.ToastTips(text);
            return result;
        }
    }

    void OnRealNameAuth(object? body)
    {
        // One answer ends the listening; the next Verify registers again.
        App.MessageCenter.RemoveListenerByTarget(this);
        var answer = Json.Parse(body);
        var state = answer.Get("data").Int("verifyState", NoState);
        // An answer without verifyState gives -2 and skips this block, leaving the error code
        // below to explain the failure.
        if (state > NoState)
        {
            // The state is held in two places, the notice data and the login data, and both must
            // change together.
            if (Info != null)
                Info.verifyState = state;
            PlayerInfoMgr.Instance.loginData.userInfo.verifyState = state;
            switch (state)
            {
                // Success closes the window and requests the reward at once, so no redraw is
                // needed. Only Unverified leaves the switch by break and reaches the redraw at the
                // end.
                case Verified:
                    Statistic.RealNameChecked(accepted: true);
                    App.WindowManager.CloseWindow(this);
                    GameUtils.ToastTips("实名认证成功");
                    App.NoticeManager.GetRealNameAward();
                    return;
                case Verifying:
                    GameUtils.ToastTips("实名认证进行中");
                    return;
                case Unverified:
                    Refuse("信息错误");
                    break;
            }
        }
        if (answer.Int("code") is > 0 and var code)
            Refuse(code == WrongData ? "信息错误" : "实名认证失败");
        ShowRealName();

        static void Refuse(string text)
        {
            Statistic.RealNameChecked(accepted: false);
            GameUtils.ToastTips(text);
        }
    }

    void OnClose() => App.WindowManager.CloseWindow(this);
}
