/*
 * Shows the patterns of the current game type in a scrolling panel, sorted by multiplier. Open
 * settles curGameType and the title; a derived window then puts Group beside its resting place and
 * calls InitList, which needs curGameType to choose its columns. BuildList filters and sorts the
 * entries, resets index and nowPosY and draws the first page, and OnScroll draws further pages
 * from where those two fields stopped. The sort buttons store the order outside the window and run
 * InitList again.
 */
using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Base of the pattern lists of the crazy types: a panel that slides in, sorted by multiplier and built page by page.</summary>
public abstract class FanListWindow : BaseWindow
{
    const string Heading = "胡牌总倍数=番型1x番型2x番型3";

    /// <summary>Patterns that are added at a time, as the list is scrolled.</summary>
    const int createNum = 10;
    const int SmallestFirst = 0,
        LargestFirst = 1;
    const float TopMargin = 10,
        gap = 5,
        AroundExample = 14,
        LineRoom = 15,
        ExampleScale = 0.8f,
        SlideTime = 0.3f,
        PagePause = 0.25f;
    protected const float PanelWidth = 656;

    public Transform Group = null!,
        scrollerGroup = null!;
    public Image Title = null!,
        positiveBg = null!,
        reverseBg = null!;
    public Text positiveTxt = null!,
        reverseTxt = null!;
    public ScrollView scroll = null!;
    public Template titleTemplate = null!,
        wordsTemplate = null!,
        cardsTemplate = null!,
        lineTemplate = null!;

    protected GameType curGameType;
    List<CzmjFanInfo> fanInfoList = [];
    /// <summary>
    /// The next entry of fanInfoList to draw; whatever lies before it is already in the list.
    /// </summary>
    int index;
    /// <summary>
    /// The depth used so far, counted downwards as a positive number, so pieces are placed at its
    /// negative.
    /// </summary>
    float nowPosY;
    /// <summary>
    /// True from the drawing of a further page until EndPage; the request mask is up for the same
    /// time.
    /// </summary>
    bool isCreating;

    /// <summary>Shared by both lists for the whole run.</summary>
    int orderType
    {
        get => Stage.Single<SortOrder>().Value;
        set => Stage.Single<SortOrder>().Value = value;
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        // Outside a crazy game the list is that of TYPE_CRAZYMJ, and Model is not read.
        curGameType = GameUtils.IsCrazyMj() ? (GameType)Model!.homeInfo!.Category : GameType.TYPE_CRAZYMJ;
        Title.Sprite = curGameType switch
        {
            GameType.TYPE_HONGZHONGXUELIU_BXP => "wen_hzbxp",
            GameType.TYPE_HONGZHONGXUELIU => "wen_hzxl",
            GameType.TYPE_CRAZYMJ_BUXIPAI => "gamerule_title_wxhbxp",
            _ => "gamerule_title_wxh",
        };
        Title.Transform.SizeDelta = Title.NaturalSize;
        Statistic.PatternListShown();
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        // The window can close during the pause after a page. Ending the page here takes the
        // request mask down with the window.
        if (isCreating)
            EndPage();
    }

    protected void InitList() =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.CrazyFanConfig,
            text =>
            {
                if (this.IsAlive())
                    BuildList(Json.Parse(text));
            }
        );

    void BuildList(JsonNode? config)
    {
        // The type decides which column holds the multiplier and which one says that a pattern is
        // listed. An entry needs a positive number in both to appear.
        var (points, listed) = curGameType switch
        {
            GameType.TYPE_HONGZHONGXUELIU_BXP => ("pointInGoldHongV2", "showingame"),
            GameType.TYPE_HONGZHONGXUELIU => ("pointInGoldHong", "showingame"),
            GameType.TYPE_CRAZYMJ_BUXIPAI => ("pointInGoldCrazyV2", "showingameBxp"),
            _ => ("pointInGoldCrazy", "showingame"),
        };
        var fans = config
            .Items("data")
            .Where(fan => fan.Int(listed) > 0 && fan.Int(points) > 0)
            .Select(fan => CzmjFanInfo.From(fan.Int(points), fan.Text("name"), fan.Text("desc"), fan.Text("cards")));
        // The heading is added after sorting, so it stays first in either order. The sort is
        // stable and descending order only negates the key, so patterns of equal multiplier keep
        // the table's order both ways.
        fanInfoList = [new(0, Heading, "", null), .. fans.OrderBy(fan => orderType == LargestFirst ? -fan.multi : fan.multi)];
        scroll.StopMovement();
        App.DisplayUtils.RemoveAllChild(scrollerGroup);
        index = 0;
        nowPosY = TopMargin;
        scrollerGroup.AnchoredPosition = Vector2.Zero;
        CreateList();
        MarkOrder(positiveBg, positiveTxt, orderType == SmallestFirst);
        MarkOrder(reverseBg, reverseTxt, orderType == LargestFirst);
        // After opening, this slides the panel in from the side where the derived window put it.
        // After a change of order the panel normally rests at 0 already, so nothing is seen to
        // move.
        AddSequence(Stage.Tweens.Play(Tween.MoveLocalX(Group, 0, SlideTime)));
    }

    void MarkOrder(Image face, Text words, bool chosen)
    {
        face.Sprite = chosen ? "gamerule_bg_03" : "gamerule_bg_04";
        words.Colour = OfTab(chosen);
        // The button is mirrored for the descending order; its caption is turned back to stay readable.
        face.Transform.Parent!.LocalRotation = words.Transform.LocalRotation = new(0, orderType == LargestFirst ? 180 : 0, 0);
    }

    void CreateList()
    {
        // The loop advances the field itself, so the next call goes on from there. With 23
        // entries, the heading included, three calls stop at 10, 20 and 23.
        for (var end = Math.Min(index + createNum, fanInfoList.Count); index < end; index++)
        {
            var fan = fanInfoList[index];
            if (fan.title != "")
                AddTitle(fan.title, fan.multi);
            if (fan.words != "")
                AddWords(wordsTemplate, fan.words);
            if (fan.cardInfo != null)
                AddCard(fan.cardInfo);
            // The heading gets no line below it, but AddLine still leaves the room for one.
            AddLine(fan.title != Heading);
        }
        scrollerGroup.Height = nowPosY;
    }

    void AddTitle(string text, int multi)
    {
        var label = AddWords(titleTemplate, multi > 0 ? $"{text}{HighlightedOnDark($"  {multi}倍")}" : text);
        if (text == Heading)
            label.Colour = Meaning.Highlight.OnDark();
    }

    Text AddWords(Template look, string text)
    {
        var label = look.Instantiate<Text>(scrollerGroup);
        label.Value = text;
        // PreferredHeight follows from the text, so the text is set first. The height must be
        // fixed before nowPosY moves on, or the next piece would overlap a long paragraph.
        label.Transform.Height = label.PreferredHeight;
        label.Transform.AnchoredPosition = new(0, -nowPosY);
        nowPosY += label.Transform.Height + gap;
        return label;
    }

    void AddCard(CzmjFanCardInfo info)
    {
        var row = cardsTemplate.Instantiate<CzmjFanCardGroup>(scrollerGroup);
        row.SetData(info);
        row.Transform.LocalScale = new(ExampleScale);
        row.Transform.AnchoredPosition = new(0, -nowPosY - AroundExample); // a kong's fourth tile stands higher
        // Scaling does not change the row's own Height, so the room it takes is worked out here. A
        // row 100 high takes 80 plus 14 above and below, 108 in all.
        nowPosY += ExampleScale * row.Transform.Height + 2 * AroundExample;
    }

    void AddLine(bool show)
    {
        if (show)
            lineTemplate.Instantiate(scrollerGroup).Transform.AnchoredPosition = new(0, -nowPosY);
        nowPosY += LineRoom;
    }

    void OnScroll()
    {
        // A mouse wheel stops at the end instead of pulling past it, so reaching the end is enough.
        var hidden = scrollerGroup.Height - scroll.Transform.Height;
        // The hidden part is how far the list can scroll: 1000 of content in a view of 600 gives
        // 400, and a page is added from 399 on. A list that fits its view has nothing to scroll
        // and is left alone.
        if (isCreating || index >= fanInfoList.Count || hidden <= 0 || scrollerGroup.AnchoredPosition.Y < hidden - 1)
            return;
        isCreating = true;
        GameUtils.ShowRequstMask();
        scroll.StopMovement();
        CreateList();
        // The pause keeps isCreating set, so the scroll events that follow cannot add one page
        // after another.
        InvokeLater(EndPage, PagePause);
    }

    void EndPage()
    {
        isCreating = false;
        GameUtils.HideRequstMask();
    }

    void OnPositiveBtn() => Sort(SmallestFirst);

    void OnReverseBtn() => Sort(LargestFirst);

    void Sort(int order)
    {
        // Pressing the order already in use does nothing; otherwise the list would be rebuilt and
        // jump back to the top.
        if (orderType == order)
            return;
        orderType = order;
        InitList();
    }

    void OnRule()
    {
        Statistic.PatternListRules();
        App.WindowManager.Open(WindowConst.GameRuleWindow, curGameType);
    }

    sealed class SortOrder
    {
        public int Value = LargestFirst;
    }
}
