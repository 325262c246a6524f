/*
 * Fills the lobby's game entries and routes clicks on them. InitCardGroup trims the login's card
 * list and fills the cards; ShowBigCards must run before ShowLastGame, because the third card is
 * checked against the types and visibility that the big cards have just received. The third game
 * is kept in shared state and in local storage, where the next choice finds it again. Clicks on
 * cards pass through OnClickBigCard, which first turns away a player with a running table. The
 * quick start takes its own way through StartQuickly, which may show rules first.
 */
using System.Globalization;

namespace Lumora.Client.Lobby;

/// <summary>Game entries: two big cards, the game played last, friend rooms and the quick start.</summary>
public sealed partial class NewHallView
{
    public SceneObject CardGroup = null!,
        Card_CreateRoom = null!,
        CardRightUp = null!,
        TeapotImg = null!;
    public Figure Teapot = null!;
    public NewHallCard Card0 = null!,
        Card1 = null!;
    public Image LastGameBg = null!,
        LastGameImg = null!;
    public Text LastGameName = null!,
        LastGameCaption = null!;

    List<int>? hallCards;

    public static GameType lastGameType
    {
        get => Shared.LastGameType;
        set => Shared.LastGameType = value;
    }

    /// <summary>These distribution channels offer fewer game types.</summary>
    static bool IsRestricted => Android.GetChannel() is AndroidChannel.OPPO or AndroidChannel.VIVO or AndroidChannel.VIVOAD;

    void InitCardGroup()
    {
        // A longer list begins with a game that has no big card in this lobby.
        hallCards = Login.fc.hallCards is { Count: > 2 } many ? many[1..] : Login.fc.hallCards;
        var rooms = GameUtils.isFriendRoomOpen() && !IsRestricted;
        // Exactly one of these two objects is visible: the friend-room entry, or CardRightUp where
        // rooms are closed or the channel is restricted.
        Card_CreateRoom.SetActive(rooms);
        CardRightUp.SetActive(!rooms);
        ShowTeapot();
        ShowBigCards();
        ShowLastGame();
    }

    void ShowBigCards()
    {
        var one = IsShowOneCard();
        // Colours come before SetGameType, which builds the sprite names from them.
        Card0.cardType = one ? HallCardType.BigBlue : HallCardType.BigYellow;
        Card1.cardType = one ? HallCardType.BigYellow : HallCardType.BigBlue;
        Card0.Object.SetActive(!one);
        Card1.Object.SetActive(true);
        // With the list [A, B], two cards show A on yellow Card0 and B on blue Card1. A single
        // card shows A on Card1, now yellow, while hidden Card0 is given A as well. The fixed pair
        // serves a missing or shorter list and never meets the single-card case, which needs
        // exactly two entries.
        var (first, second) = hallCards is { Count: >= 2 }
            ? (hallCards[0], hallCards[one ? 0 : 1])
            : ((int)GameType.TYPE_CRAZYMJ, (int)GameType.TypeTuiDaoHu);
        Card0.SetGameType((GameType)first);
        Card1.SetGameType((GameType)second);
    }

    /// <summary>The third card: the game played last, or else a usual one that the big cards don't show.</summary>
    void ShowLastGame()
    {
        const string Colours = "dt_zbz_";
        var usual =
            hallCards is { Count: > 0 } ? (GameType)hallCards[^1]
            : IsRestricted ? GameType.TypeXueLiuChengHe
            : GameType.Type100;
        lastGameType = ChooseLastGame(usual);
        // ChooseLastGame parses this number at the next visit, in the same invariant culture.
        GameUtils.SetLocalStorage(LocalStorageKey.LastGameType, ((int)lastGameType).ToString(CultureInfo.InvariantCulture));
        LastGameBg.Sprite = Colours + "di";
        // A game without a title sprite borrows that of TypeTwo, since the prefix alone names no
        // title.
        LastGameImg.Sprite = Colours + (NewHallCard.TitleOf(lastGameType) ?? NewHallCard.TitleOf(GameType.TypeTwo));
        LastGameName.Value = GameUtils.GetCategroyDes(lastGameType);
        LastGameCaption.Value = lastGameType == LastPlayed ? "上次玩法" : "推荐玩法";
    }

    /// <summary>The teapot on the friend-room entry steams, except on weak devices.</summary>
    void ShowTeapot()
    {
        var moves = DisplayManager.ShowHallCardSpine();
        TeapotImg.SetActive(!moves);
        Teapot.Object.SetActive(moves);
        if (moves)
            Teapot.Play("chuangjianfangjian", loop: true);
    }

    bool IsShowOneCard() =>
        hallCards is { Count: 2 }
        && (
            App.DeviceManager.GetRunningPlatform() is RunningPlatform.Editor or RunningPlatform.Windows or RunningPlatform.Ios
            || Android.GetChannel() == AndroidChannel.HUAWEI
        );

    /// <summary>True if the last-game card must not show this type, e.g. because a big card has it.</summary>
    bool CheckConflictType(GameType gameType)
    {
        // The "or" belongs to the pattern, so both hundred-point types are refused on restricted
        // channels only, while TypeNone is refused everywhere.
        if (gameType == GameType.TypeNone || IsRestricted && gameType is GameType.Type100 or GameType.TYPE_GUOHU100)
            return true;
        // A hidden card blocks nothing. Variants of one family count as the same game.
        return new[] { Card0, Card1 }.Any(card => card.Object.ActiveSelf && IsSameFamily(card.gameType, gameType));

        static bool IsSameFamily(GameType a, GameType b) =>
            a == b || HallModel.Families.Any(family => family.Contains(a) && family.Contains(b));
    }

    /// <summary>
    /// Unlimited-win variants are folded into TYPE_CRAZYMJ, so that they compare equal to the type
    /// a card carries.
    /// </summary>
    static GameType LastPlayed => GameUtils.IsWuXianHuType(Login.lastGame) ? GameType.TYPE_CRAZYMJ : (GameType)Login.lastGame;

    /// <summary>The game played last, else the one that the card showed before, else the usual one.</summary>
    GameType ChooseLastGame(GameType usual)
    {
        // Later steps override earlier ones: usual, then stored, then last played. If a big card
        // shows A, storage holds B and A was played last, B is taken, A is refused as a conflict,
        // and B stays under the "recommended" caption. A missing or unreadable entry leaves the
        // usual game.
        var chosen = usual;
        if (
            int.TryParse(
                GameUtils.GetLocalStorage(LocalStorageKey.LastGameType),
                NumberStyles.Integer,
                CultureInfo.InvariantCulture,
                out var stored
            )
        )
        {
            var kept = GameUtils.IsCrazyMjType(stored) ? GameType.TYPE_CRAZYMJ : (GameType)stored;
            if (!CheckConflictType(kept))
                chosen = kept;
        }
        // This test comes before the last game is considered, so it can only replace the stored
        // choice by the usual one.
        if (GameUtils.IsGameTypeNotBelongToGrayScaleTest(chosen))
            chosen = usual;
        if (LastPlayed is not GameType.TypeNone and var last && !CheckConflictType(last))
            chosen = last;
        Log.Debug($"lastGame is {(GameType)Login.lastGame} {chosen}");
        chosen = GameUtils.CheckGameTypeOpen(chosen);
        // Tested last, so that it also covers a type handed back by the open check.
        return chosen == GameType.TypeHZTuiDaoHu ? usual : chosen;
    }

    // ---- click handlers ----

    /// <summary>Handles a click on any card. A player with a running table is asked to return to it instead.</summary>
    public void OnClickBigCard(GameType gameType)
    {
        if (GameUtils.CheckHasRoom())
            return;
        // The enum's order matters here: types numbered below TypeCreateRoom count as coin games,
        // and those above it must be known to IsSubGameType.
        if (gameType < GameType.TypeCreateRoom || GameUtils.IsSubGameType((int)gameType))
        {
            Statistic.CoinGameChosen();
            QuickStartNewMgr.Instance.OpenNewHallMain(gameType);
        }
        switch (gameType)
        {
            case GameType.TypeCreateRoom:
                GameUtils.OFRoom(GameType.TypeNone, false);
                break;
            case GameType.TypeMoreGame:
                App.WindowManager.Open(WindowConst.SelectCategoryWindow);
                break;
            case GameType.TypeJoinRoom:
                App.WindowManager.Open(WindowConst.JoinRoomWindow);
                break;
            case GameType.TypeFriendRoom:
                App.WindowManager.Open(WindowConst.FriendRoomWindow);
                break;
        }
        // Counts each type that passed the table check, even one for which the switch has no case.
        Statistic.GameCard(gameType);
    }

    void Enter(Statistic.HallButton button, GameType type)
    {
        // Counted before the table check, so a press is recorded even when a running table stops
        // it.
        Statistic.NewHallClick(button);
        OnClickBigCard(type);
    }

    void OnType100()
    {
        Enter(Statistic.HallButton.HundredPoints, GameType.Type100);
        Statistic.HallAbBtnClick(Statistic.WayIn.HundredPoints, GameType.Type100);
    }

    void OnLastGame()
    {
        Statistic.LastGameButton(lastGameType);
        OnClickBigCard(lastGameType);
        Statistic.HallAbBtnClick(Statistic.WayIn.LastGame, lastGameType);
    }

    [CalledByPatches]
    void OnTuiDaoHu() => Enter(Statistic.HallButton.BloodOrTuiDaoHu, GameType.TypeTuiDaoHu);

    [CalledByPatches]
    void OnZuoPaiWuXianHu() => Enter(Statistic.HallButton.UnlimitedWins, GameType.TYPE_CRAZYMJ);

    [CalledByPatches]
    void OnXueLiu() => Enter(Statistic.HallButton.BloodOrTuiDaoHu, GameType.TypeXueLiuChengHe);

    [CalledByPatches]
    void OnClub() => Enter(Statistic.HallButton.Club, GameType.TypeClub);

    [CalledByPatches]
    void OnEnterGold() => Statistic.CoinGamesButton();

    void OnJoinRoom() => Enter(Statistic.HallButton.JoinRoom, GameType.TypeJoinRoom);

    void OnMoreGame()
    {
        Enter(Statistic.HallButton.MoreGames, GameType.TypeMoreGame);
        Statistic.HallAbBtnClick(Statistic.WayIn.MoreGames, GameType.TypeMoreGame);
    }

    // ---- the quick start ----

    void ShowQuickStartType() => QuickStartLabel.Value = GameUtils.GetCategroyDes(QuickStartNewMgr.Instance.GetQuickTypeByDefault());

    void OnQuickStart()
    {
        // The press is counted only if the game starts at once, not when the rules come first.
        if (StartQuickly())
            Statistic.QuickStartButton(QuickStartNewMgr.Instance.GetQuickTypeByDefault());
    }

    /// <summary>
    /// Starts in the same way as the button, but without counting a press.
    /// </summary>
    void OnQuickStartHandler(object? data) => StartQuickly();

    /// <summary>False when the rules of a special game are shown first; closing them starts it.</summary>
    bool StartQuickly()
    {
        var type = QuickStartNewMgr.Instance.GetQuickTypeByDefault();
        if (RuleHelpWindow.IsDue(type))
        {
            App.WindowManager.Open(WindowConst.RuleHelpWindow, IntroductionWindow.BeforeQuickStart, (int)type);
            return false;
        }
        QuickStartNewMgr.Instance.StartFrom(GoldEnterType.Hall, new CategoryInfo());
        return true;
    }
}
