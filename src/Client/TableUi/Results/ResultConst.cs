namespace Lumora.Client.TableUi;

/// <summary>
/// Ids of the result controller's functions: <c>App.ControllerManager.ApplyFunc(ControllerConst.Result, ResultConst.OpenResult,
/// end)</c>.
/// </summary>
public static class ResultConst
{
    public const int NextRound = 0,
        FriendNextRound = 1,
        ChangeDesk = 2,
        MyRoundOk = 3,
        HandleResult = 10001,
        CloseLiuju = 10002,
        OpenResult = 10003,
        CloseResult = 10004,
        OpenRoundResult = 10005,
        CloseRoundResult = 10006,
        OpenFinalResult = 10007,
        CloseFinalResult = 10008,
        HideShareDouble = 10009;
}

/// <summary>The function numbers of the Guangdong results, which are the general ones.</summary>
public static class GdmjResultConst
{
    public const int HandleResult = ResultConst.HandleResult,
        CloseLiuju = ResultConst.CloseLiuju,
        OpenResult = ResultConst.OpenResult,
        CloseResult = ResultConst.CloseResult,
        OpenRoundResult = ResultConst.OpenRoundResult,
        CloseRoundResult = ResultConst.CloseRoundResult,
        OpenFinalResult = ResultConst.OpenFinalResult,
        CloseFinalResult = ResultConst.CloseFinalResult;
}

/// <summary>The function numbers of the Sichuan results.</summary>
public static class ScmjResultConst
{
    public const int HandleResult = 20001,
        CloseLiuju = 20002,
        OpenResult = 20003,
        CloseResult = 20004,
        OpenRoundResult = 20005,
        CloseRoundResult = 20006,
        OpenFinalResult = 20007,
        CloseFinalResult = 20008;
}
