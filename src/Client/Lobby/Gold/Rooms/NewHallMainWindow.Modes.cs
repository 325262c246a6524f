/*
 * Runs the pair of tabs for games that come in two modes, and swaps the window's rooms when the
 * other tab is tapped. The pair is worked out afresh from Shown, so replacing data is what
 * switches the mode, while isTabTest or FirstGameType settles which mode stands first. Open sets
 * all three before it calls ShowTabBar, RememberMode and ShowGame. A tap goes through Choose,
 * which loads the other mode's rooms, stores them in data and lets ShowGame redraw cards and tabs.
 */
namespace Lumora.Client.Lobby;

/// <summary>The tabs of a game that is played in two modes.</summary>
public sealed partial class NewHallMainWindow
{
    public SceneObject Tab = null!;
    public Image Tab0 = null!,
        Tab1 = null!,
        TabTxt0 = null!,
        TabTxt1 = null!,
        Tag = null!;

    /// <summary>The game that the window was opened with. The Sichuan pair has it on the first tab.</summary>
    [SetByCode]
    public GameType FirstGameType;

    /// <summary>A/B test: some players get the newer mode on the first tab.</summary>
    [SetByCode]
    public bool isTabTest;

    /// <summary>How many of a hundred players see the second mode first.</summary>
    internal static int ShareOfSecondMode(GameType type) =>
        type switch
        {
            GameType.Type100 or GameType.TYPE_GUOHU100 => Login.fc.guohuTab,
            GameType.TypeTuiDaoHu or GameType.TypeHZTuiDaoHu => Login.fc.hzTdhTab,
            GameType.TYPE_CRAZYMJ or GameType.TYPE_CRAZYMJ_BUXIPAI => Login.fc.wxhBxpTab,
            _ => 0,
        };

    /// <summary>The other game of the Sichuan pair.</summary>
    static GameType? Other(GameType type) =>
        type switch
        {
            GameType.TypeXueLiuChengHe => GameType.TypeXueZhanDaoDi,
            GameType.TypeXueZhanDaoDi => GameType.TypeXueLiuChengHe,
            _ => null,
        };

    /// <summary>The game types of the tabs; none for a game with one mode.</summary>
    (GameType First, GameType Second) TabTypes =>
        Shown switch
        {
            GameType.Type100 or GameType.TYPE_GUOHU100 => Ordered(GameType.Type100, GameType.TYPE_GUOHU100),
            GameType.TypeTuiDaoHu or GameType.TypeHZTuiDaoHu => Ordered(GameType.TypeTuiDaoHu, GameType.TypeHZTuiDaoHu),
            GameType.TYPE_CRAZYMJ or GameType.TYPE_CRAZYMJ_BUXIPAI => Ordered(GameType.TYPE_CRAZYMJ, GameType.TYPE_CRAZYMJ_BUXIPAI),
            GameType.TypeXueLiuChengHe or GameType.TypeXueZhanDaoDi => (FirstGameType, Other(FirstGameType) ?? GameType.TypeNone),
            GameType.TYPE_HONGZHONGXUELIU or GameType.TYPE_HONGZHONGXUELIU_BXP => (
                GameType.TYPE_HONGZHONGXUELIU,
                GameType.TYPE_HONGZHONGXUELIU_BXP
            ),
            _ => default,
        };

    (GameType, GameType) Ordered(GameType first, GameType second) => isTabTest ? (second, first) : (first, second);

    /// <summary>
    /// For Type100 and TypeTuiDaoHu the bar depends on whether their second mode is available. When
    /// a second mode is itself on show, no such check is made.
    /// </summary>
    void ShowTabBar()
    {
        Tab.SetActive(
            Shown switch
            {
                GameType.Type100 => GameUtils.IsAvailableGameType(GameType.TYPE_GUOHU100),
                GameType.TypeTuiDaoHu => GameUtils.IsAvailableGameType(GameType.TypeHZTuiDaoHu),
                GameType.TypeXueLiuChengHe
                or GameType.TypeXueZhanDaoDi
                or GameType.TYPE_CRAZYMJ
                or GameType.TYPE_GUOHU100
                or GameType.TypeHZTuiDaoHu
                or GameType.TYPE_CRAZYMJ_BUXIPAI => true,
                _ => false,
            }
        );
        // Other gives a game for the Sichuan pair alone, so only there is the tag hidden.
        Tag.Object.SetActive(Other(Shown) == null);
        // The switch above has no case for TYPE_HONGZHONGXUELIU or its partner, so their bar
        // starts hidden and appears only if the loaded list holds a room. The callback leaves data
        // alone, so the cards on show do not change.
        if (GameUtils.IsHongZhongXueLiuType(Shown) && GameUtils.IsHongZhongXiuliuBXPTest())
            LoadRooms(GameType.TYPE_HONGZHONGXUELIU_BXP, rooms => Tab.SetActive(rooms.homeList is { Count: > 0 }));
    }

    /// <summary>Stored for patches, which alone read it.</summary>
    void RememberMode()
    {
        // Reads what ShowTabBar has just set, so it must run after it. With the bar hidden there
        // is no mode to note.
        if (!Tab.ActiveSelf)
            return;
        // Both modes of a pair share one key, so the later visit overwrites the earlier:
        // TYPE_GUOHU100 stores "guohu100" under "OpenNewHallMainType100".
        var (key, value) = Shown switch
        {
            GameType.Type100 => ("Type100", "type100"),
            GameType.TYPE_GUOHU100 => ("Type100", "guohu100"),
            GameType.TypeTuiDaoHu => ("TypeTuiDaoHu", "TypeTuiDaoHu"),
            GameType.TypeHZTuiDaoHu => ("TypeTuiDaoHu", "TypeHZTuiDaoHu"),
            GameType.TYPE_CRAZYMJ => ("TypeWxh", "TypeWxh"),
            GameType.TYPE_CRAZYMJ_BUXIPAI => ("TypeWxh", "TypeWxhBxp"),
            _ => ("", ""),
        };
        // The Sichuan and Hongzhong pairs end up here with an empty key and store nothing.
        if (key != "")
            GameUtils.SetLocalStorage("OpenNewHallMain" + key, value);
    }

    void SetTabState(int index)
    {
        var (first, second) = TabTypes;
        Show(Tab0, TabTxt0, first, index == 0);
        Show(Tab1, TabTxt1, second, index == 1);

        static void Show(Image tab, Image words, GameType type, bool selected)
        {
            tab.Sprite = selected ? "xc_yq_xz" : "xc_yq_di";
            words.Sprite = WordsOf(type, selected);
            // A type without a case has an empty name, hence no picture to take a size from.
            if (words.Sprite != "")
                words.SetNativeSize();
        }

        static string WordsOf(GameType type, bool selected)
        {
            // Most names end in 1 when selected and 2 when not, as in "xc_yq_tdh1".
            // TYPE_HONGZHONGXUELIU runs the other way, with 02 for selected.
            return type switch
            {
                GameType.Type100 => Numbered("xc_yq_100z"),
                GameType.TYPE_GUOHU100 => Numbered("xc_yq_gh100z"),
                GameType.TypeTuiDaoHu => Numbered("xc_yq_tdh"),
                GameType.TypeHZTuiDaoHu => Numbered("xc_yq_hztdh"),
                GameType.TYPE_CRAZYMJ => Numbered("xc_yq_wxh"),
                GameType.TypeXueLiuChengHe => Numbered("xc_yq_xlmj"),
                GameType.TypeXueZhanDaoDi => Numbered("xc_yq_xzdd"),
                GameType.TYPE_CRAZYMJ_BUXIPAI or GameType.TYPE_HONGZHONGXUELIU_BXP => Numbered("xc_yq_bxp"),
                GameType.TYPE_HONGZHONGXUELIU => selected ? "wen_xpc02" : "wen_xpc01",
                _ => "",
            };

            string Numbered(string name) => name + (selected ? "1" : "2");
        }
    }

    void OnTab0() => Choose(TabTypes.First);

    void OnTab1() => Choose(TabTypes.Second);

    void Choose(GameType type)
    {
        // A tap on the selected tab, or on a partner that does not exist, loads nothing.
        if (type == GameType.TypeNone || type == Shown)
            return;
        // The heading changes at once, while data still holds the old mode until the rooms arrive.
        UpdateCateImg(type);
        LoadRooms(
            type,
            rooms =>
            {
                // The answer may come after the player has left, and cards must not be built in a
                // closed window.
                if (!this.IsAlive())
                    return;
                // Must precede ShowGame, which derives the game, the tabs and the cards from data.
                // FirstGameType and isTabTest stay as they are, so the tabs keep their places.
                data = rooms;
                ShowGame();
                OfferRules();
            }
        );
    }
}
