using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>A seat's speech bubble: shows a text for a time, in the skin that the speaker wears.</summary>
public sealed class ChatBubbleNode : BaseBehaviour
{
    /// <summary>The width at which a text breaks into lines; there a Chinese character counts as two.</summary>
    const int LineWidth = 40;

    /// <summary>The skins that have a picture of their own.</summary>
    const int NewYearSkin = 401002,
        NightSkin = 401001;

    /// <summary>The room that the portrait beside it takes.</summary>
    const float AvatarRoom = 100;

    /// <summary>From the upper edge of a bubble to its tail.</summary>
    const float TailDrop = 24;

    public Text showTxt = null!;
    public Image icon = null!;
    public Transform showGrp = null!,
        moveNode = null!,
        tapArea = null!;

    ArmatureComponent? qiPaoAni;
    float waitTime;
    string showString = "";
    bool needShowDot;

    /// <summary>How many dots follow the text of a voice message while it plays.</summary>
    int dots;

    /// <summary>Null for a sample bubble in the dress-up shop, which takes no taps.</summary>
    GameUIView? Owner => Object.GetComponentInParents<GameUIView>();

    /// <summary>1 where things stand to the right of the seat's portrait, -1 to the left, 0 without a seat.</summary>
    public static int SideOf(Direction direction) =>
        direction switch
        {
            Direction.Unknown => 0,
            Direction.Front or Direction.Left => 1,
            _ => -1,
        };

    public float Width => tapArea.Width;

    /// <param name="time">Seconds until it hides; 0 keeps the time that is left, or shows it for good.</param>
    public void ShowTxt(Direction direction, ClothData? clothData, string txt, float time, bool needShowDot)
    {
        var id = clothData?.id ?? ClothDefaultId.Bubble;
        if (time != 0)
            waitTime = time;
        // Line breaks typed by a modified client would make the bubble cover the table.
        showString = LineBreaks.HangPunctuation(App.StringUtils.CheckStrChangeLine(txt.ReplaceLineEndings(" "), LineWidth));
        this.needShowDot = needShowDot;
        dots = 0;
        showTxt.Colour = GameQiPaoMgr.Instance.GetQiPaoFontColor(id);
        showTxt.Value = needShowDot ? showString + "..." : showString; // as wide as it gets
        showTxt.Transform.SizeDelta = showTxt.NaturalSize;
        Dress(direction, id, showTxt.NaturalSize);
        CheckShowDot();
    }

    /// <summary>Draws the skin around a text, and places the bubble beside the seat's portrait.</summary>
    void Dress(Direction direction, int id, Vector2 text)
    {
        var plain = id is not (NewYearSkin or NightSkin);
        var isStill = GameQiPaoMgr.Instance.GetQiPaoIndex(id) == 0;
        // The skin's picture, the room that it needs around the text, its least size, and how far right of its middle the text stands.
        var (sprite, margin, least, offset) = id switch
        {
            NewYearSkin => ("skin_bubble_newyear", new Vector2(100, 40), new Vector2(180, 74), 0),
            NightSkin => ("skin_icon_yyxm_06", new Vector2(120, 35), new Vector2(230, 72), 20),
            _ when isStill => ("game_qp_1", new Vector2(46, 18), new Vector2(84, 50), 0),
            _ => ("game_qp_1", new Vector2(55, 35), new Vector2(180, 56), 0),
        };
        var size = Vector2.Max(text + margin, least);
        // The plain bubble has a tail on the side of the portrait.
        var tail = plain && isStill ? (SideOf(direction) < 0 ? -6 : 6) : 0;
        showTxt.Transform.LocalPosition = new(offset + tail, 0, 0);
        icon.Sprite = sprite;
        icon.Mirrored = plain && SideOf(direction) < 0;
        icon.Transform.SizeDelta = size;
        // An animated skin has its tail on the left.
        showGrp.LocalScale = new(SideOf(direction) < 0 ? -1 : 1, 1, 1);
        ShowAnimatedSkin(id, size);
        tapArea.SizeDelta = size;
        tapArea.Object.SetActive(Owner != null);
        // At a seat it hangs from its tail, so that more lines leave that where it is.
        moveNode.LocalPosition = new(
            (size.X + AvatarRoom) * SideOf(direction) / 2,
            direction == Direction.Unknown ? 0 : TailDrop - size.Y / 2,
            0
        );
    }

    void ShowAnimatedSkin(int id, Vector2 size)
    {
        var skins = GameQiPaoMgr.Instance;
        var index = skins.GetQiPaoIndex(id);
        icon.Object.SetActive(index == 0);
        qiPaoAni ??= skins.GetAni(id, showGrp);
        qiPaoAni?.Object.SetActive(index != 0);
        if (index == 0 || qiPaoAni == null)
            return;
        skins.ResetQiPaoAni(qiPaoAni, index, size);
        qiPaoAni.Play($"game_qp_{index}", 0);
    }

    protected override void OnFrame()
    {
        if (waitTime <= 0)
            return;
        waitTime -= Stage.Clock.DeltaTime;
        if (waitTime <= 0)
            Object.SetActive(false);
        else
            CheckShowDot();
    }

    void OnTap() => GameUIView.TouchItem();

    void CheckShowDot()
    {
        var wanted = 3 - (int)(2 * waitTime) % 3; // one more every half second
        if (!needShowDot || wanted == dots)
            return;
        dots = wanted;
        showTxt.Value = showString + new string('.', dots);
    }

    protected override void OnDisable() => ClearData();

    public void ClearData() => waitTime = 0;
}
