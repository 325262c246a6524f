/*
 * Turns actions in the lobby into events of the analytics log. A caller names what happened; the
 * method translates enums, flags and game types into the short codes of an event and hands them to
 * a sender of the same class, such as HallBottomClick, which passes them on through Send and
 * SendEvent. One action may raise two or three events, and the same button can have a different
 * code in each. Nothing is remembered here, so the calls need no order among themselves. The codes
 * are what gets recorded, so changing a number or literal changes what the log says.
 */
namespace Lumora.Client.Platform;

/// <summary>What players do in the lobby and its windows, under the codes that the analytics server knows.</summary>
public static partial class Statistic
{
    /// <summary>A button of the lobby, for <see cref="NewHallClick(HallButton)"/>.</summary>
    public enum HallButton
    {
        UnlimitedWins = 1,
        BloodOrTuiDaoHu = 2,
        HundredPoints = 3,
        JoinRoom = 4,
        Club = 5,
        LastGame = 6,
        MoreGames = 7,
        QuickStart = 8,
        BlueCard = 10,
        LastGameIsBlood = 12,
        Card = 13,
    }

    /// <summary>The way into a game, for <see cref="HallAbBtnClick(WayIn, GameType)"/>.</summary>
    public enum WayIn
    {
        Card = 1,
        BlueCard = 2,
        HundredPoints = 3,
        LastGame = 4,
        FriendRooms = 5,
        MoreGames = 7,
        QuickStart = 8,
    }

    /// <summary>Where the rules were opened.</summary>
    public enum RulesButton
    {
        Settings = 1,
        Rooms = 2,
        Lobby = 3,
        Table = 4,
    }

    /// <summary>
    /// FriendRoomsClick sends the member's number after a 2, so Club goes out as 2, 3, -1. The
    /// number 2 has no member here; FriendRoomsShown sends it in the same place, after a 1.
    /// </summary>
    public enum FriendRoomsButton
    {
        Lobby = 1,
        Club = 3,
        Create = 4,
        Join = 5,
        Share = 6,
        Records = 7,
    }

    /// <summary>
    /// RecordsClick sends the number as text, followed by 2 for a profile or 1 for the records
    /// window: Replay in a profile begins with 9, 2.
    /// </summary>
    public enum RecordsButton
    {
        FriendTab = 1,
        CoinTab = 2,
        ScoreFlow = 3,
        Day = 6,
        TotalScore = 7,
        Details = 8,
        Replay = 9,
    }

    /// <summary>What is reported once when the lobby opens.</summary>
    public enum Setting
    {
        Music = 1,
        Sound = 2,
        SecondVoice = 3,
        EnlargedDiscard = 4,
        Slide = 5,
        Effects = 6,
        Arms = 7,
        Male = 8,
        Vibration = 9,
    }

    /// <summary>
    /// The flag is turned round: 0 is an entry after login and 1 is any other, whereas Flag writes
    /// 1 for true.
    /// </summary>
    public static void LobbyEntered(bool afterLogin) => EnterHall(afterLogin ? 0 : 1);

    // ---- buttons ----

    public static void NewHallClick(HallButton button) => NewHallClick(Code(button));

    /// <summary>
    /// WayIn and HallButton number the same entries differently, BlueCard being 2 here and 10
    /// there, so a member of one must not be cast to the other.
    /// </summary>
    public static void HallAbBtnClick(WayIn way, GameType game) => HallAbBtnClick((int)way, (int)game);

    /// <summary>
    /// The blue card sends 10 and then 13, the other card 13 and then 15. So 13 means a different
    /// card in each of the two events.
    /// </summary>
    public static void UnlimitedWinsCard(bool blue)
    {
        NewHallClick(blue ? HallButton.BlueCard : HallButton.Card);
        HallBigBtnClick(blue ? "13" : "15");
    }

    /// <summary>The new lobby names no game: the rooms that follow do.</summary>
    public static void CoinGameChosen() => HallSelectCategory("Type100");

    /// <summary>
    /// The two TuiDaoHu types share the code 4, so this event cannot tell them apart.
    /// </summary>
    public static void GameCard(GameType card)
    {
        var code = card switch
        {
            GameType.TypeCreateRoom => "1",
            GameType.TypeJoinRoom => "2",
            GameType.TypeTuiDaoHu or GameType.TypeZhuoPaiTuiDaoHu => "4",
            GameType.Type100 => "5",
            GameType.TypeHongZhong => "6",
            GameType.TypeXueLiuChengHe => "8",
            GameType.TypeTwo => "10",
            GameType.TypeXueZhanDaoDi => "11",
            GameType.TypeMoreGame => "12",
            _ => "",
        };
        // An empty code marks a card that is not counted; without this test it would go out as an
        // event with a blank value.
        if (code != "")
            HallBigBtnClick(code);
    }

    /// <summary>
    /// TypeXueLiuChengHe is counted three times, as 6 and 12 in NewHallClick and as 15 in
    /// HallBigBtnClick. Any other game stops after the 6.
    /// </summary>
    public static void LastGameButton(GameType game)
    {
        NewHallClick(HallButton.LastGame);
        if (game != GameType.TypeXueLiuChengHe)
            return;
        NewHallClick(HallButton.LastGameIsBlood);
        HallBigBtnClick("15");
    }

    /// <summary>
    /// Three events count one click, and only the first carries the game.
    /// </summary>
    public static void QuickStartButton(GameType game)
    {
        HallAbBtnClick(WayIn.QuickStart, game);
        NewHallClick(HallButton.QuickStart);
        HallBigBtnClick("3");
    }

    /// <summary>
    /// Codes hold only within their event: the shop is 6 for HallClickItem but 1 for
    /// HallBottomClick, where 6 is the notices button.
    /// </summary>
    public static void ShopButton()
    {
        HallClickItem("6");
        HallBottomClick("1");
    }

    /// <summary>
    /// Counts the button alone; RulesShown is the report that also carries the game.
    /// </summary>
    public static void RulesInLobby()
    {
        HallClickItem("3");
        HallBottomClick("4");
    }

    public static void SettingsButton()
    {
        HallClickItem("4");
        HallBottomClick("7");
    }

    public static void NoticesButton()
    {
        HallNoticeBtnClick("1");
        HallBottomClick("6");
    }

    /// <summary>
    /// HallTopClick gets 1 here; its codes 2 and 3 are the currencies of CurrencyInLobby.
    /// </summary>
    public static void OwnProfileButton()
    {
        HallTopClick("1");
        HallClickItem("5");
    }

    public static void RecordsInLobby() => HallBottomClick("2");

    public static void ShareInLobby() => HallBottomClick("3");

    public static void FeedbackButton() => HallBottomClick("5");

    public static void CustomerServiceInLobby() => HallBottomClick("8");

    public static void SkinsButton() => HallBottomClick("9");

    public static void LeaderboardButton() => HallClickCurrency("1");

    public static void SecondLeaderboardButton() => HallClickItem("2");

    public static void CoinsButton() => HallClickCurrency("3");

    /// <param name="type">0 coins, 1 premium currency; the other currencies are not counted.</param>
    public static void CurrencyInLobby(int type)
    {
        // Type 0 is counted in two events, as 3 in HallClickCurrency and then as 2 in
        // HallTopClick. Type 1 sends only a 3 to HallTopClick, and 2 or more sends nothing.
        if (type == 0)
            CoinsButton();
        if (type <= 1)
            HallTopClick(type == 0 ? "2" : "3");
    }

    public static void LevelsButton() => HallSelectGame("1");

    public static void CoinGamesButton() => HallSelectGame("2");

    public static void RulesShown(RulesButton from, GameType game) => ShowGameRule((int)from, (int)game);

    // ---- the older lobby alone ----

    public static void OlderGameCard(GameType card)
    {
        // These numbers differ from those of GameCard, so the two tables cannot be merged: Type100
        // is 4 here and 5 there.
        var code = card switch
        {
            GameType.TypeCreateRoom => "1",
            GameType.TypeTuiDaoHu => "3",
            GameType.Type100 => "4",
            GameType.TypeHongZhong => "5",
            _ => "",
        };
        if (code != "")
            HallCreateRoom(code);
        // The category is the member's name as text, so renaming a member of GameType would change
        // what is recorded. This report also goes out for cards that have no code above.
        if (card != GameType.TypeCreateRoom)
            HallSelectCategory(card.ToString());
    }

    /// <summary>
    /// Uses a code that the table of OlderGameCard leaves free in the same event, as OlderClub does
    /// with 7.
    /// </summary>
    public static void OlderJoinRoom() => HallCreateRoom("2");

    public static void OlderClub() => HallCreateRoom("7");

    /// <summary>
    /// ShareClick itself adds whether WeChat is installed.
    /// </summary>
    public static void OlderShareButton() => ShareClick("1");

    // ---- rooms ----

    public static void BackFromRooms() => HallMainClick(["3"]);

    /// <summary>
    /// Sends two values, the click and the game, where BackFromRooms sends the single value 3.
    /// </summary>
    public static void QuickStartInRooms(int game) => HallMainClick([Clicked, $"{game}"]);

    /// <summary>A game of the list of all coin games.</summary>
    public static void MoreGamesChoice(GameType game) =>
        NewHallMoreCategory(
            game switch
            {
                GameType.Type100 => "1",
                GameType.TypeTuiDaoHu => "2",
                GameType.TypeXueLiuChengHe => "3",
                GameType.TypeXueZhanDaoDi => "4",
                GameType.TypeTwo => "5",
                GameType.TypeHongZhong => "6",
                GameType.TYPE_CRAZYMJ => "8",
                GameType.TypeZhuoPaiTuiDaoHu => "9",
                GameType.TYPE_HONGZHONGXUELIU => "10",
                _ => "",
            }
        );

    /// <summary>
    /// The table of MoreGamesChoice skips 7, which keeps leaving apart from choosing a game.
    /// </summary>
    public static void BackFromMoreGames() => NewHallMoreCategory("7");

    public static void TooRichShown() => GoldMaxLimitPop("1");

    /// <summary>
    /// Continues the event of TooRichShown, which has already used 1 for the window itself.
    /// </summary>
    public static void TooRichAnswered(bool goesHigher) => GoldMaxLimitPop(goesHigher ? "2" : "3");

    public static void FriendRoomsShown() => FriendHallClick(1, 2, None);

    public static void FriendRoomsClick(FriendRoomsButton button) => FriendHallClick(2, (int)button, None);

    // ---- settings ----

    public static void SettingState(Setting setting, bool on) => SettingTs(Code(setting), on ? "1" : "2");

    public static void SettingsShown() => SettingClick("1", "", "");

    /// <summary>
    /// The 10 stands in the first place, where the button clicks below send 2.
    /// </summary>
    public static void SettingsPatternEffects() => SettingClick("10", "", "");

    public static void SettingsSwitchAccount() => SettingClick(Clicked, "1", "2");

    public static void SettingsRules() => SettingClick(Clicked, "2", "2");

    public static void SettingsCustomerService() => SettingClick(Clicked, "3", "2");

    public static void SettingsKeepAccount() => SettingClick(Clicked, "4", "1");

    // ---- records and profiles ----

    /// <param name="inProfile">In a player's profile, not in the records window.</param>
    public static void RecordsClick(RecordsButton button, bool inProfile) =>
        HistoryRecordClick(Code(button), inProfile ? "2" : "1", "", "");

    public static void ProfileShown() => NewRoleInfo(Shown, "", "");

    /// <summary>
    /// A changed avatar goes out as 2, 1, 2 and an unchanged one as 2, 1, 1, because Outcome writes
    /// 2 for success.
    /// </summary>
    public static void ProfileAvatar(bool changed) => NewRoleInfo(Clicked, "1", Outcome(changed));

    public static void ProfileName(bool changed) => NewRoleInfo(Clicked, "2", Outcome(changed));

    public static void ProfileGender() => NewRoleInfo(Clicked, "3", "1");

    public static void ProfileGame(int game) => NewRoleInfo(Clicked, "4", $"{game}");

    /// <summary>
    /// Only the first tab has its own code; each other index is sent as 6.
    /// </summary>
    public static void ProfileTab(int index) => NewRoleInfo(Clicked, index == 0 ? "5" : "6", "");

    public static void ProfileRecordsPrivacy() => NewRoleInfo(Clicked, "7", "1");

    /// <param name="allowed">The name may still be changed this month.</param>
    public static void NameChangeShown(bool allowed) => OpenResetNickName(allowed ? "1" : "2");

    public static void NameChangeSent(bool allowed) => CommitNickName(allowed ? "1" : "2");

    public static void AvatarChoiceTab(bool allowed) => OpenSelectAvatar(allowed ? "1" : "2");

    /// <summary>
    /// Shares its event with AvatarChoiceTab, so 3 and 4 take the place of the 1 and 2 used there.
    /// </summary>
    public static void AvatarUploadTab(bool allowed) => OpenSelectAvatar(allowed ? "3" : "4");

    public static void AvatarPicked() => UpdateAvatar("1");

    public static void AvatarSent() => UpdateAvatar("2");

    public static void AvatarPickedAgain() => UpdateAvatar("3");
}
