using System.Globalization;
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>A game card in the older lobby: its upper part opens the room levels, its lower part starts a quick match.</summary>
public sealed class HallSelectBtn : Component
{
    const GameType CreateRoom = GameType.TypeCreateRoom;

    static readonly Dictionary<GameType, (string Pictures, string? Click)> looks = new()
    {
        [GameType.Type100] = ("HallSelectHundred", "4"),
        [GameType.TypeTuiDaoHu] = ("HallSelectTui", "3"),
        [GameType.TypeHongZhong] = ("HallSelectRed", "5"),
        [GameType.TypeTwo] = ("pbdt_errenmajiang", null),
        [GameType.TypeXueLiuChengHe] = ("pbdt_xlch", null),
        [GameType.TypeXueZhanDaoDi] = ("pbdt_xzdd", null),
        [CreateRoom] = ("pbdt_cj", "1"),
    };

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

    bool MakesRooms => gameType == CreateRoom;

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
        if (looks.TryGetValue(gameType, out var look))
            foreach (var (image, end) in (ReadOnlySpan<(Image, string)>)[(centerImg, "_0"), (downImg, "_1"), (textImg, "_2")])
                image.Sprite = look.Pictures + end;
        Transform.AnchoredPosition = Transform.AnchoredPosition with { Y = 56 };
        foreach (var image in (Image[])[centerImg, downImg, textImg])
            image.SetNativeSize();
    }

    public void UpdateNum(int count) => onlineTxt.Value = count.ToString(CultureInfo.InvariantCulture);

    public void UpdateFanShuangGui(IReadOnlyCollection<int> types) => FanShuangGui.SetActive(types.Contains((int)gameType));

    void OnClickCenter()
    {
        if (GameUtils.CheckHasRoom())
            return;
        if (MakesRooms)
            GameUtils.OFRoom(GameType.TypeNone, false);
        else
            QuickStartNewMgr.Instance.OpenHallMain(gameType);
        if (looks.GetValueOrDefault(gameType).Click is { } code)
            Statistic.HallCreateRoom(code);
        if (!MakesRooms)
            Statistic.HallSelectCategory(gameType.ToString());
    }

    void OnClickDown()
    {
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
