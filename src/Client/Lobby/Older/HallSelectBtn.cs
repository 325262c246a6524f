/*
 * Turns one reusable card into either a coin game or the friend room entry, depending on gameType.
 * SetGameType stores the type and UpdateContent redraws from it; both click handlers read it again
 * to choose between making or joining a room and opening or quick-starting a game.
 */
using System.Globalization;
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>A game card in the older lobby: its upper part opens the room levels, its lower part starts a quick match.</summary>
public sealed class HallSelectBtn : Component
{
    /// <summary>The cards' height above the middle of their strip.</summary>
    const float CardY = 56;

    /// <summary>How the names of a card's three pictures begin.</summary>
    static readonly Dictionary<GameType, string> pictures = new()
    {
        [GameType.Type100] = "HallSelectHundred",
        [GameType.TypeTuiDaoHu] = "HallSelectTui",
        [GameType.TypeHongZhong] = "HallSelectRed",
        [GameType.TypeTwo] = "pbdt_errenmajiang",
        [GameType.TypeXueLiuChengHe] = "pbdt_xlch",
        [GameType.TypeXueZhanDaoDi] = "pbdt_xzdd",
        [GameType.TypeCreateRoom] = "pbdt_cj",
    };

    /// <summary>
    /// Change it through SetGameType, since assigning it alone leaves the old pictures and buttons
    /// showing.
    /// </summary>
    public GameType gameType;
    public Image centerImg = null!,
        downImg = null!,
        textImg = null!;
    public Text onlineTxt = null!;
    public SceneObject ClubBtn = null!,
        JoinRoomBtn = null!,
        FanShuangGui = null!;
    public Button wholeBtn = null!,
        centerBtn = null!;

    bool MakesRooms => gameType == GameType.TypeCreateRoom;

    public void SetGameType(GameType type)
    {
        gameType = type;
        UpdateContent();
    }

    public void UpdateContent()
    {
        (wholeBtn.Enabled, centerBtn.Enabled) = (!MakesRooms, MakesRooms);
        foreach (var coins in (Graphic[])[onlineTxt, textImg, downImg])
            coins.Object.SetActive(!MakesRooms);
        JoinRoomBtn.SetActive(MakesRooms);
        ClubBtn.SetActive(MakesRooms);
        // TypeTwo, for example, loads pbdt_errenmajiang_0 to _2. A type without an entry keeps the
        // sprites it had.
        if (pictures.TryGetValue(gameType, out var picture))
            (centerImg.Sprite, downImg.Sprite, textImg.Sprite) = (picture + "_0", picture + "_1", picture + "_2");
        // Only the height is set, because GameCardStrip places the card horizontally.
        Transform.AnchoredPosition = Transform.AnchoredPosition with { Y = CardY };
        // Sizes follow the sprites, so this has to come after they are assigned.
        foreach (var image in (Image[])[centerImg, downImg, textImg])
            image.SetNativeSize();
    }

    public void UpdateNum(int count) => onlineTxt.Value = count.ToString(CultureInfo.InvariantCulture);

    public void UpdateFanShuangGui(IReadOnlyCollection<int> types) => FanShuangGui.SetActive(types.Contains((int)gameType));

    void OnClickCenter()
    {
        // When CheckHasRoom returns true the click ends here and is not counted.
        if (GameUtils.CheckHasRoom())
            return;
        if (MakesRooms)
            GameUtils.OFRoom(GameType.TypeNone, false);
        else
            QuickStartNewMgr.Instance.OpenHallMain(gameType);
        Statistic.OlderGameCard(gameType);
    }

    void OnClickDown()
    {
        // The room card joins an existing room here, whereas its centre makes a new one.
        if (MakesRooms)
        {
            App.WindowManager.Open(WindowConst.JoinRoomWindow);
            Statistic.OlderJoinRoom();
            return;
        }
        QuickStartNewMgr.Instance.StartFrom(GoldEnterType.HallMain, CategoryInfo.CreateWithSubType((int)gameType));
    }

    [CalledByPatches]
    void OnClickFriendClub() => Statistic.OlderClub();
}
