/*
 * Dresses a lobby card from its game type and its colour, and reports clicks on it. SetGameType
 * picks background, title, badge and doll, then refreshes the online count. Set cardType before
 * calling it: sprite names and the choice of doll are read from the colour, and a type that has
 * not changed returns early. A click goes through the lobby view, which decides what opens; the
 * card itself only counts it.
 */
namespace Lumora.Client.Lobby;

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
    /// <summary>
    /// Name of the still background, kept because ShowDoll adds "_2" to it for the animated
    /// version. SetGameType renews it for big cards only.
    /// </summary>
    public string BgSource = "";

    bool IsBig => cardType is HallCardType.BigBlue or HallCardType.BigYellow;

    /// <summary>How the sprites of this card's colour begin.</summary>
    string Colours => cardType == HallCardType.BigYellow ? "dt_hbz_" : "dt_lbz_";

    /// <summary>How the sprite of a game's title ends, in each card's colour; null for a game without one.</summary>
    public static string? TitleOf(GameType type) =>
        type switch
        {
            GameType.Type100 or GameType.TYPE_GUOHU100 => "100z",
            GameType.TypeTuiDaoHu => "tdh",
            GameType.TypeHongZhong => "hzw",
            GameType.TypeTwo => "ermj",
            GameType.TypeZhuoPaiTuiDaoHu => "zptdh",
            GameType.TypeXueLiuChengHe => "xlmj",
            GameType.TypeXueZhanDaoDi => "xzdd",
            GameType.TYPE_CRAZYMJ or GameType.TYPE_CRAZYMJ_BUXIPAI => "wxh",
            GameType.TypeHZTuiDaoHu => "hztdh",
            GameType.TYPE_HONGZHONGXUELIU or GameType.TYPE_HONGZHONGXUELIU_BXP => "hzxl",
            _ => null,
        };

    static string BadgeOf(GameType type) =>
        type switch
        {
            GameType.TYPE_CRAZYMJ_BUXIPAI => "dt_bz_bxp",
            GameType.TYPE_HONGZHONGXUELIU or GameType.TYPE_HONGZHONGXUELIU_BXP => "dt_bz_xwf",
            _ => "",
        };

    public void SetGameType(GameType type)
    {
        if (type == gameType)
            return;
        gameType = type;
        // A blue card gets "dt_lbz_di", a yellow one "dt_hbz_di".
        if (IsBig)
            Bg.Sprite = BgSource = Colours + "di";
        if (TitleOf(type) is { } title)
            Show(TypeImg, Colours + title);
        var badge = BadgeOf(type);
        NewImg.Object.SetActive(badge != "");
        if (badge != "")
            Show(NewImg, badge);
        OnlineBg.Sprite = IsBig ? Colours + "online" : "";
        ShowDoll();
        UpdateOnlineNums();
    }

    public void UpdateOnlineNums()
    {
        // Until the counts have arrived, plate and number stay as they are.
        if (HallModel.Current is not { onlineAllData: not null } hall)
            return;
        var count = hall.OnlineOf(gameType);
        OnlineBg.Object.SetActive(count > 0 && IsBig);
        // The component is added on the first count and reused afterwards, so each later count
        // goes to the same one.
        var number = OnlineTxt.Object.GetComponent<RollingNumber>() ?? OnlineTxt.Object.AddComponent<RollingNumber>();
        number.Show(count, static value => value.ToString());
    }

    // ---- the animated picture ----

    void ShowDoll()
    {
        var moves = DisplayManager.ShowHallCardSpine();
        // Pictures are named by the enum's number, so renumbering GameType would change which one
        // a game gets. A game without art of its own shows "game-0".
        var picture = $"game-{(int)gameType}";
        if (!Bg.World.Art.Has(picture))
            picture = "game-0";
        DollImg.Object.SetActive(!moves);
        DollImg.Sprite = picture;
        // The colour picks the doll, so at most one is active; on a weak device both stay off and
        // the still DollImg stands in.
        DollDragon.Object.SetActive(moves && cardType == HallCardType.BigYellow);
        DollSpine.Object.SetActive(moves && cardType == HallCardType.BigBlue);
        if (!moves)
            return;
        DollDragon.Attach("game", picture);
        DollSpine.Attach("game", picture);
        // Reached only when the doll moves; otherwise the background set by SetGameType stays.
        Bg.Sprite = BgSource + "_2";
        ShowOpenAnimate();
    }

    /// <summary>Plays the entrance animation, then the idle loop.</summary>
    public void ShowOpenAnimate()
    {
        // Only the doll that ShowDoll switched on plays, so this does nothing on a card with a
        // still picture.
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
        if (gameType == GameType.TYPE_CRAZYMJ)
            Statistic.UnlimitedWinsCard(blue);
    }

    static void Show(Image image, string sprite)
    {
        image.Sprite = sprite;
        image.SetNativeSize();
    }
}
