namespace Lumora.Client.Platform;

/// <summary>What players do in the carnival, under the codes that the analytics server knows.</summary>
public static partial class Statistic
{
    public enum CarnivalButton
    {
        Lobby = 1,
        Rules = 2,
        Winners = 3,
        WinnersTab = 4,
        OwnPrizesTab = 5,
        GetCode = 6,
        WatchDraw = 7,
        Claim = 8,
        Winner = 9,

        /// <summary>No button: the player reached the end of the list that is open to all.</summary>
        EndOfList = 10,
    }

    /// <summary>What became of a prize code.</summary>
    public enum PrizeCode
    {
        Entered = 1,
        Found = 2,
        Invalid = 3,
        TooEarly = 4,
        Unfinished = 5,
        Locked = 6,
    }

    /// <summary>How far a winner has come with a claim.</summary>
    public enum ClaimStep
    {
        None = -1,
        PutOff = 1,
        Phone = 2,
        PhoneCode = 3,
        Name = 4,
        City = 5,
        Address = 6,
        Claimed = 7,
        BeansPlayed = 8,
        BeansClosed = 9,
    }

    public enum CarnivalPage
    {
        NoticeWithTasks = 1,
        Notice = 2,
        GameIntroduction = 3,
        Tasks = 4,
        TasksDone = 5,
        IconInLobby = 7,
        IconAtTable = 8,
        IconInResult = 9,
    }

    public enum CarnivalAction
    {
        Shown = 1,
        WentOn = 2,
        Closed = 3,
        WentToMiniProgram = 4,
        IconPressed = 5,
    }

    public static void CarnivalClick(CarnivalButton button) => FridayNightAction(Code(button), NoText, NoText, NoText, NoText);

    public static void CarnivalCode(PrizeCode outcome) => FridayNightAction(NoText, Code(outcome), NoText, NoText, NoText);

    public static void CarnivalCodeFound(bool own, int level) =>
        FridayNightAction(NoText, Code(PrizeCode.Found), own ? "1" : "2", $"{level}", NoText);

    public static void CarnivalClaim(bool own, int level, ClaimStep step) =>
        FridayNightAction(NoText, NoText, own ? "1" : "2", $"{level}", Code(step));

    public static void CarnivalTasks(CarnivalPage page, CarnivalAction action) => CarnivalTaskAction(Code(page), Code(action), NoText);

    // ---- the exchange of codes from the mini-program ----

    public static void SecretCodeShown() => Carnival(1, 0, 0);

    /// <param name="field">0 the code, 1 the account.</param>
    public static void SecretCodeTyped(int field) => Carnival(2, field + 2, 0);

    public static void SecretCodeSent() => Carnival(2, 4, 0);

    public static void SecretCodeAnswered(bool accepted) => Carnival(2, 4, accepted ? 1 : 2);
}
