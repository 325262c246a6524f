namespace Lumora.Client.Platform;

/// <summary>What players do at the table and with its results, under the codes that the analytics server knows.</summary>
public static partial class Statistic
{
    public enum MenuButton
    {
        Settings = 2,
        Rules = 3,
        Quit = 4,
    }

    public enum ChatTab
    {
        Phrases = 1,
        Emotions = 2,
        Stickers = 3,
    }

    /// <summary>What a player does with the card that a click on a seat opens.</summary>
    public enum PlayerCard
    {
        Shown = 1,
        Profile = 2,
        Skins = 3,
    }

    public static void SeatClick(bool own) => GameClickAvatar("0", Flag(own), "");

    public static void MenuOpened() => GameMenuClick("0");

    public static void MenuClick(MenuButton button) => GameMenuClick(Code(button));

    public static void ReadyHandAdvice() => ClickTingBtn("1");

    public static void AutoPlay(bool on) => ClickTingBtn(on ? "2" : "3");

    public static void RulesAtTable() => GameUIItemClick("1");

    public static void ChatAtTable() => GameUIItemClick("2");

    public static void ChatShown(ChatTab tab) => ChatViewShow(Code(tab));

    public static void PlayerCardClick(PlayerCard action, bool own) => UserInfoInRoomAction(Code(action), own ? "1" : "2", NoText);

    public static void PlayerCardProfile() => ChatInterEmoClick("1");

    public static void PlayerCardFiveTimes() => ChatInterEmoClick("2");

    public static void PlayerCardDiamonds() => ChatInterEmoClick("3");

    public static void EmotionThrown(int id, int count, bool member) => ChatInterEmoUse($"{id}", $"{count}", Flag(member));

    public static void PatternListShown() => CzmjFanClick(2, 1);

    public static void PatternListRules() => CzmjFanClick(2, 2);

    public static void RulesOfGame(int game) => OperateGameRule(game, 1);

    // ---- the task of a match ----

    public static void MatchTaskBox() => MatchTaskClick(2, 1, 0);

    public static void MatchTaskDetails() => MatchTaskClick(2, 2, 0);

    public static void MatchTaskClaimed(bool granted) => MatchTaskClick(0, 0, granted ? 1 : 2);

    public static void QuitRoom() => MatchTaskClick(2, 3, 0);

    /// <summary>The player is told what reward he would leave behind.</summary>
    public static void QuitWarningShown() => MatchTaskClick(1, 0, 0);

    public static void QuitWarningAnswered(bool stays) => MatchTaskClick(2, stays ? 4 : 5, 0);

    // ---- results ----

    /// <param name="passedWins">How many wins the player let pass.</param>
    /// <param name="serverId">The coin room.</param>
    /// <param name="wildTiles">How many wild tiles he had.</param>
    /// <param name="coins">What he won or lost.</param>
    public static void RoundResult(int passedWins, int serverId, int wildTiles, long coins) =>
        PassHu(
            passedWins,
            serverId,
            wildTiles,
            coins > 0 ? 1
                : coins < 0 ? 2
                : 3
        );

    /// <param name="own">The player looks at his own payments, not at another's.</param>
    /// <param name="coins">What he won or lost.</param>
    /// <param name="game">The game that was played.</param>
    public static void RoundDetails(bool own, long coins, int game) =>
        NewResultDetailPop(
            own ? "1" : "2",
            coins < 0 ? "1"
                : coins > 0 ? "2"
                : "3",
            $"{game}"
        );

    public static void FinalResultLeave() => FinalResultClick("1");

    public static void FinalResultScore() => FinalResultClick("2");

    public static void FinalResultReplay() => FinalResultClick("3");

    public static void BigWinShown() => BigWinShare(Shown, null);

    public static void BigWinShared() => BigWinShare(Clicked, "1");

    public static void BigWinClosed() => BigWinShare(Clicked, "2");

    public static void BigWinPlayAgain() => BigWinShare(Clicked, "3");

    public static void VideoOfferShown(bool lost) => AppGuideResultShow(lost ? "1" : "2");

    public static void VideoOfferTaken(bool lost) => AppGuideResultClick(lost ? "1" : "2");

    public static void GodOfWealthShown(bool refund) => AppGuideCaiShenShow(refund ? "2" : "1");

    public static void GodOfWealthTaken(bool refund) => AppGuideCaiShenClick(refund ? "2" : "1");

    public static void NextMatch(BeanHomeDetail room) => GoldAgain($"{room.category}", $"{room.serverId}");
}
