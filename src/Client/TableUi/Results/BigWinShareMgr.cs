namespace Lumora.Client.TableUi;

/// <summary>Decides whether <see cref="BigWinShareWindow"/> is shown before a round's result.</summary>
public static class BigWinShareMgr
{
    /// <summary>The window is switched off: no round counts as a big win.</summary>
    public static bool CheckShowBigWin(Push_Desk_RoundEndInfo endInfo) => false;
}
