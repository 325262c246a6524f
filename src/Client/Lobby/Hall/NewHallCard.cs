namespace Lumora.Client.Lobby;

public enum HallCardType
{
    None,
    BigYellow,
    BigBlue,
    SmallPurple = 4,
}

/// <summary>One of the lobby's big game cards, with its animated picture and online count.</summary>
public sealed class NewHallCard : Component
{
    public Image Bg = null!,
        TypeImg = null!,
        DollImg = null!,
        NewImg = null!,
        OnlineBg = null!;
    public Text OnlineTxt = null!;

    /// <summary>The animated picture of a blue card and of a yellow card.</summary>
    public Figure DollSpine = null!,
        DollDragon = null!;
    public GameType gameType;
    public HallCardType cardType;
    public string BgSource = "";

    /// <summary>The end of a title's sprite and the badge, by game type.</summary>
    static readonly Dictionary<int, (string Title, string Badge)> looks = new()
    {
        [1] = ("100z", ""),
        [30] = ("100z", ""),
        [2] = ("tdh", ""),
        [3] = ("hzw", ""),
        [4] = ("ermj", ""),
        [14] = ("zptdh", ""),
        [15] = ("xlmj", ""),
        [16] = ("xzdd", ""),
        [29] = ("wxh", ""),
        [31] = ("hztdh", ""),
        [32] = ("wxh", "dt_bz_bxp"),
        [35] = ("hzxl", "dt_bz_xwf"),
        [36] = ("hzxl", "dt_bz_xwf"),
    };

    string Colours => cardType == HallCardType.BigYellow ? "dt_hbz_" : "dt_lbz_";

    public void SetGameType(GameType type)
    {
        if (type == gameType)
            return;
        gameType = type;
        var (title, badge) = looks.GetValueOrDefault((int)type, ("", ""));
        var big = cardType is HallCardType.BigBlue or HallCardType.BigYellow;
        if (big)
            Bg.Sprite = BgSource = Colours + "di";
        if (title != "")
            Show(TypeImg, Colours + title);
        ShowIf(NewImg, badge);
        OnlineBg.Sprite = big ? Colours + "online" : "";
        ShowDoll();
        UpdateOnlineNums();
    }

    public void UpdateOnlineNums()
    {
        if (HallModel.Current is not { onlineAllData: not null } hall)
            return;
        var count = hall.OnlineOf(gameType);
        OnlineBg.Object.SetActive(count > 0 && cardType is HallCardType.BigBlue or HallCardType.BigYellow);
        var number = OnlineTxt.Object.GetComponent<RollingNumber>() ?? OnlineTxt.Object.AddComponent<RollingNumber>();
        number.Show(count, static value => value.ToString());
    }

    // ---- the animated picture ----

    void ShowDoll()
    {
        var moves = DisplayManager.ShowHallCardSpine();
        var picture = "game-" + (Art.Has("game-" + (int)gameType) ? (int)gameType : 0);
        DollImg.Object.SetActive(!moves);
        DollImg.Sprite = picture;
        DollDragon.Object.SetActive(moves && cardType == HallCardType.BigYellow);
        DollSpine.Object.SetActive(moves && cardType == HallCardType.BigBlue);
        if (!moves)
            return;
        DollDragon.Attach("game", picture);
        DollSpine.Attach("game", picture);
        Bg.Sprite = BgSource + "_2";
        ShowOpenAnimate();
    }

    /// <summary>Plays the entrance animation, then the idle loop.</summary>
    public void ShowOpenAnimate()
    {
        if (DollDragon.Object.ActiveSelf)
            Enter(DollDragon, "tuidaohu01", "tuidaohu02");
        if (DollSpine.Object.ActiveSelf)
            Enter(DollSpine, "wuxianhu03", "wuxianhu04");

        static void Enter(Figure doll, string first, string then)
        {
            doll.Play(first);
            doll.Queue(then, loop: true);
        }
    }

    public void OnDestroyAnimate()
    {
        DollDragon.Stop();
        DollSpine.Stop();
    }

    void OnClickCard()
    {
        if (App.ViewManager.GetView<NewHallView>(ViewConst.Hall) is not { } hall)
            return;
        hall.OnClickBigCard(gameType);
        var blue = cardType == HallCardType.BigBlue;
        Statistic.HallAbBtnClick(blue ? Statistic.WayIn.BlueCard : Statistic.WayIn.Card, gameType);
        if (gameType != GameType.TYPE_CRAZYMJ)
            return;
        Statistic.UnlimitedWinsCard(blue);
    }

    Lumora.Engine.Art.ArtLibrary Art => Bg.World.Art;

    static void Show(Image image, string sprite)
    {
        image.Sprite = sprite;
        image.SetNativeSize();
    }

    static void ShowIf(Image image, string sprite)
    {
        image.Object.SetActive(sprite != "");
        if (sprite != "")
            Show(image, sprite);
    }
}
