namespace Lumora.Client.Platform;

/// <summary>What happens before the lobby, and with the account, under the codes that the analytics server knows.</summary>
public static partial class Statistic
{
    public enum LoginKind
    {
        Guest = 1,
        Apple = 2,
        Messenger = 3,
        Channel = 4,
    }

    public enum LoginStep
    {
        ServerList = 1,
        Version = 2,
        CodePatch = 3,
        Bundles = 4,
        Preload = 5,
        BindAccount = 6,
        Login = 7,
        Connect = 8,
        GateLogin = 9,
        GateAnswer = 10,
    }

    /// <summary>A window on the way to deleting the account.</summary>
    public enum LogoutStage
    {
        Question = 1,
        PhoneCode = 2,
        LastWarning = 3,
        Requested = 4,
    }

    /// <summary>What the button of a notice offers.</summary>
    public enum NoticeButton
    {
        Start = 1,
        Claim = 2,
        Claimed = 3,
    }

    public static void StartLogin(LoginKind kind) => StartLogin(Code(kind));

    public static void LoginFlow(LoginStep step) => LoginFlow((int)step, 0);

    public static void CodePatchLoaded() => LoginFlow((int)LoginStep.CodePatch, 1);

    public static void CodePatchFromHost() => LoginFlow((int)LoginStep.CodePatch, 2);

    public static void LoginResult(bool succeeded) => LoginResult(Flag(succeeded));

    public static void LegalTexts(bool agreed) => LegalWindow(agreed ? "1" : "2");

    public static void CustomerServiceAtLogin() => CustomAndRepaire(1, 2);

    public static void RepairShown()
    {
        CustomAndRepaire(2, 2);
        CustomAndRepaire(3, 1);
    }

    public static void RepairConfirmed() => CustomAndRepaire(3, 2);

    /// <summary>The account plays on another device; this one signs in again or quits.</summary>
    public static void SignedInElsewhere(bool signsInAgain) => KickUserClick(Flag(signsInAgain));

    // ---- two accounts of one player ----

    public static void AccountChoiceShown() => CheckAccount("0");

    public static void AccountChosen(int row) => CheckAccount(row == 0 ? "1" : "2");

    public static void AccountConfirmed(bool sure) => CheckAccount(sure ? "3" : "4");

    // ---- deleting the account ----

    public static void LogoutShown(LogoutStage stage) => Logout(Shown, "0", Code(stage));

    public static void LogoutAnswered(LogoutStage stage, bool goesOn) => Logout(Clicked, goesOn ? "1" : "2", Code(stage));

    // ---- notices ----

    public static void RealNameShown() => RealName(Shown, "");

    public static void RealNameChecked(bool accepted) => RealName(Clicked, Outcome(accepted));

    public static void RealNameButtonShown(NoticeButton button) => NoticeRealNameShow(Code(button));

    public static void RealNameButton(NoticeButton button) => NoticeRealNameClick(Code(button));

    public static void VersionNoticeShown(NoticeButton button)
    {
        NoticeVersionShow(Code(button));
        NoticeVersion("1", "");
    }

    public static void VersionNoticeButton(NoticeButton button)
    {
        if (button == NoticeButton.Start)
            NoticeVersion("2", "");
        NoticeVersionClick(Code(button));
    }

    public static void VersionAward(bool granted) => NoticeVersion("3", Outcome(granted));

    /// <param name="occasion">What the player had just done, such as <see cref="NotificationMgr.AfterSignIn"/>.</param>
    public static void NotificationsAsked(string occasion, bool allowed) => RequestNotificationAuth(allowed ? "2" : "3", occasion);
}
