/*
 * Tests widgets inside a running game: buttons, lists, numbers, pictures, radio groups, badges and
 * clicks outside a panel. Each test gets its own Game and builds its objects under the layer
 * LayerDefault, mostly through Add, while List and Rows set up a scrolling list and print what it
 * shows. A test then sends input or calls the widget, runs frames so that animations and layout
 * can happen, and compares the state. Positions count from the middle of the layer with y upwards,
 * and ToPixels turns them into places for the pointer or in a picture.
 */
using System.Numerics;
using System.Text;
using SkiaSharp;

namespace Lumora.Client.Tests.Framework;

public sealed class WidgetTests : IDisposable
{
    readonly Game game = new();
    readonly Transform floor;

    public WidgetTests() => floor = game.Get("LayerDefault").Transform;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The size is set before the component is added, so code that runs on adding it already finds
    /// the final size. Without a parent the object goes to the middle of the floor, where it
    /// overlaps others made the same way until it is moved.
    /// </summary>
    T Add<T>(string name, float width = 100, float height = 40, Transform? parent = null)
        where T : Component, new()
    {
        var made = new SceneObject(name, parent ?? floor);
        made.Transform.SizeDelta = new(width, height);
        return made.AddComponent<T>();
    }

    [Fact]
    public void A_press_shrinks_a_button_and_sounds_once()
    {
        var button = Add<BaseButton>("open");
        Add<BaseButton>("close").isCloseBtn = true;
        // Both buttons are 100 wide and start in the same place, so this one moves aside to leave
        // the other free for the pointer.
        game.Get("close").Transform.AnchoredPosition = new(200, 0);
        var presses = 0;
        button.m_OnDownEvent.AddListener(() => presses++);
        game.Input.MoveTo(game.Stage.Single<FlatWorld>().ToPixels(Vector2.Zero));
        game.Input.Press();
        game.Advance(0.15f);
        Assert.Equal((1, new Vector3(0.9f, 0.9f, 1)), (presses, button.Transform.LocalScale));
        game.Input.Release();
        game.Advance(0.15f);
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
        game.Click("close");
        // A disabled button must neither raise its event nor sound: presses stays at 1 and the
        // list of sounds ends with the close button's.
        button.Interactable = false;
        game.Click("open");
        Assert.Equal(1, presses);
        Assert.Equal(["eff_win_open_new.ogg", "eff_win_close_new.ogg"], game.Host.Audio.Sounds.Select(Path.GetFileName));
    }

    /// <summary>It shrinks under the pointer, which is beside it by the time of the release.</summary>
    [Fact]
    public void A_button_pressed_at_its_edge_is_clicked()
    {
        var clicks = 0;
        Add<BaseButton>("wide", 200, 60).OnClick.AddListener(() => clicks++);
        // The button reaches to x -100 and y 30, so this point is 2 units inside. At a scale of
        // 0.9 the edges are at -90 and 27, which leaves the pointer outside when it is released.
        game.Input.MoveTo(game.Stage.Single<FlatWorld>().ToPixels(new(-98, 28)));
        game.Input.Press();
        game.Advance(0.15f);
        game.Input.Release();
        game.Advance(0.1f);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void An_object_is_emptied_even_of_a_child_that_was_just_destroyed()
    {
        new SceneObject("first", floor).Destroy();
        // The destroyed child is still counted here, because objects go only when frames run. That
        // is why the total ends one lower: "first" goes, and "second" comes and goes.
        var (kept, objects) = (floor.Object, game.Stage.ObjectCount);
        new SceneObject("second", floor);
        App.DisplayUtils.RemoveAllChild(kept);
        game.Advance(0.1f);
        Assert.Equal((0, objects - 1), (floor.ChildCount, game.Stage.ObjectCount));
    }

    /// <summary>
    /// Adds nothing to its base. It exists so that the template in List has a row class to name,
    /// and the tests read the data the base keeps.
    /// </summary>
    sealed class NumberRow : BaseScrollerListRender;

    /// <summary>A list in a view, with rows of that size.</summary>
    ScrollerList List(Vector2 row, Vector2 view, Action<ScrollerList> set)
    {
        var xml = $"<Object class=\"NumberRow\" width=\"{row.X}\" height=\"{row.Y}\"/>";
        var scroll = Add<ScrollView>("view", view.X, view.Y);
        var content = scroll.Content.Object;
        // The list is added while its object is inactive and switched on last, so it starts only
        // once its view, gap, template and the settings of the caller are in place.
        content.SetActive(false);
        var list = content.AddComponent<ScrollerList>();
        (list.scrollRect, list.gap) = (scroll, 10);
        // The template is packed into a bundle in memory and loaded from there, by its file name
        // without the extension. No asset file is needed, and each test can choose its row size.
        list.renderTemplate = Bundle.Open(Bundle.Pack([("row.xml", Encoding.UTF8.GetBytes(xml))]), "rows")!.Load<Template>("row")!;
        set(list);
        content.SetActive(true);
        return list;
    }

    /// <summary>
    /// Prints each active row as data@x,y with rounded positions. Rows kept for reuse are inactive
    /// and left out, so a test that cares about them counts GetItems as well.
    /// </summary>
    static string Rows(ScrollerList list) =>
        string.Join(
            ' ',
            list.GetItems()
                .Where(row => row.Object.ActiveSelf)
                .Select(row => $"{row.data}@{row.Transform.AnchoredPosition.X:0},{row.Transform.AnchoredPosition.Y:0}")
        );

    [Fact]
    public void A_long_list_makes_rows_for_what_shows()
    {
        var list = List(new(400, 90), new(400, 460), l => l.useVirtualLayout = true);
        list.SetData(Enumerable.Range(0, 100).ToList());
        var view = list.scrollRect!;
        view.Content.AnchoredPosition = new(0, 250);
        game.Advance(0.1f);
        // A row and its gap take 100, so a view of 460 scrolled by 250 shows 250 to 710, which is
        // rows 2 to 7, and one more is kept ready. Row 2 is centred in its 200 to 300, hence -250.
        // All 100 rows together make the height of 10000.
        Assert.Equal("2@200,-250 3@200,-350 4@200,-450 5@200,-550 6@200,-650 7@200,-750 8@200,-850", Rows(list));
        Assert.Equal((7, 10000f), (list.GetItems().Count, view.Content.Height));
    }

    [Fact]
    public void A_long_list_fills_a_view_that_grew_with_the_screen()
    {
        var list = List(new(400, 90), new(400, 200), l => l.useVirtualLayout = true);
        list.SetData(Enumerable.Range(0, 100).ToList());
        list.scrollRect!.Transform.Height = 700;
        game.Resize(1280, 1280);
        game.Frame();
        // A view of 700 holds seven rows of 100, and the list keeps two beyond them, so the last
        // is row 8. A list still laid out for the height of 200 would end much earlier.
        Assert.EndsWith("8@200,-850", Rows(list));
    }

    [Fact]
    public void A_long_row_follows_its_view_sideways()
    {
        var list = List(new(90, 40), new(200, 40), l => (l.useVirtualLayout, l.layoutType) = (true, ScrollerListLayout.Horizontal));
        list.scrollRect!.Horizontal = true;
        list.SetData(Enumerable.Range(0, 20).ToList());
        list.scrollRect.Content.AnchoredPosition = new(-350, 0);
        // Called directly, so the rows are placed for the new offset without running a frame.
        // Scrolled by 350 at 100 per row, the first one in view is row 3, with its middle at 350.
        list.UpdateScroller(default);
        Assert.StartsWith("3@350", Rows(list));
    }

    [Fact]
    public void A_grid_fills_row_by_row()
    {
        var list = List(new(90, 90), new(400, 200), l => (l.layoutType, l.colCount) = (ScrollerListLayout.Tile, 4));
        list.SetData(Enumerable.Range(0, 10).ToList());
        // Cells are 100 by 100 with the gap. Item 5 of a grid with four columns is in the second
        // column of the second row, so its middle is at 150,-150. Ten items need three rows, hence
        // the height of 300.
        Assert.Contains(" 5@150,-150 ", Rows(list));
        Assert.Equal(300, list.scrollRect!.Content.Height);
        list.SetData(new List<string> { "a" });
        // Shorter data, even of another type, reuses the first row object. The other nine stay in
        // GetItems but are inactive.
        Assert.Equal(("a@50,-50", 10), (Rows(list), list.GetItems().Count));
    }

    [Fact]
    public void A_row_of_numbers_keeps_its_signs_apart()
    {
        var number = Add<ArtNumber>("number", 200);
        number.SetFont("win_score");
        number.SetText("12", 4);
        var alone = number.totalWidth;
        // A gap of -1 keeps the gap of 4 set before, which shows when "12" gets its first width
        // back below. The third digit must add more than that gap alone.
        number.SetText("123", -1);
        Assert.True(number.totalWidth > alone + 4);
        number.SetText("12", -1);
        Assert.Equal(alone, number.totalWidth);
        Assert.True(number.CheckText("+1.5万"));
        Assert.False(number.CheckText("1?"));
        number.SetAtlas("WordsBlue");
        number.SetText("12", 9);
        // The 9 passed with the text is not taken up here: the gap stays 4, and the width after
        // ShowContent is the same as at the start.
        Assert.Equal(4, number.Gap);
        // Clearing removes what is drawn but keeps the text, so ShowContent can rebuild it, and a
        // change of font while it is cleared does not lose it either.
        number.ClearContent();
        Assert.Equal((0, "12"), (number.totalWidth, number.text));
        number.ShowContent();
        Assert.Equal(alone, number.totalWidth);
        number.ClearContent();
        number.SetFont("lose_score");
        Assert.Equal("12", number.Value);
    }

    [Fact]
    public void A_round_picture_keeps_its_aspect_ratio_on_request()
    {
        var picture = Add<RoundImage>("picture", 100, 60);
        picture.ShowDefaultImg();
        Assert.Equal(new Vector4(-50, -30, 50, 30), picture.GetDrawingDimensions(false));
        // The default picture is about square, so inside 100 by 60 it shrinks to 60 by 60 around
        // the middle. Rounding removes the small remainder.
        Assert.Equal(new Vector4(-30, -30, 30, 30), Vector4.Round(picture.GetDrawingDimensions(true)));
    }

    /// <summary>The points lie 3 units inside the top left corner, and 3 inside the top edge at 35 from that corner.</summary>
    [Theory]
    [InlineData(-5, true)]
    [InlineData(0, true)]
    [InlineData(20, false)]
    [InlineData(500, false)] // capped at half the height, so the edge stays straight
    public void A_round_picture_loses_its_corners_only(float radius, bool hasCorner)
    {
        using var red = SKSurface.Create(new SKImageInfo(8, 8));
        red.Canvas.Clear(SKColors.Red);
        using var texture = new Texture(red.Snapshot());
        var picture = Add<RoundImage>("picture", 300, 60);
        (picture.Texture, picture.Radius) = (texture, radius);
        game.Advance(0.1f);
        using var shown = SKBitmap.Decode(game.Picture());
        // The corner is at -150,30. With a radius of 20 the arc's centre lies 20 from both edges,
        // so the first point is 17 times the root of 2, about 24, away from it and is cut off. The
        // second point is beyond the arc and must stay red.
        Assert.Equal((hasCorner, true), (IsRed(-147, 27), IsRed(-115, 27)));

        bool IsRed(float x, float y)
        {
            var at = game.Stage.Single<FlatWorld>().ToPixels(new(x, y));
            return shown.GetPixel((int)at.X, (int)at.Y) == SKColors.Red;
        }
    }

    [Fact]
    public void A_copied_look_reaches_nested_children()
    {
        // Builds three levels, name, tile and face, and returns the innermost. Only the face of
        // the model is changed, so a copy that stopped at the top or at its direct children would
        // fail.
        Image Nested(string name) => Add<Image>("face", parent: Add<Image>("tile", parent: Add<Image>(name).Transform).Transform);
        var (face, model) = (Nested("old"), Nested("skin"));
        (model.Sprite, model.Transform.LocalPosition) = ("face-empty", new(3, 4, 0));
        GameUtils.CopyProperty(game.Get("old").Transform, game.Get("skin").Transform, false);
        Assert.Equal(("face-empty", new Vector3(3, 4, 0)), (face.Sprite, face.Transform.LocalPosition));
    }

    [Fact]
    public void Only_a_press_on_a_widget_outside_the_present_rectangle_is_reported()
    {
        var panel = Add<Image>("panel").Object.AddComponent<UI_ClickOutsideHide>();
        Add<Image>("other").Transform.AnchoredPosition = new(300, 0);
        var outside = 0;
        panel.OutSideEvent.AddListener(() => outside++);
        game.Click("panel");
        panel.Transform.AnchoredPosition = new(-200, 100);
        // The panel has moved since the first click, so this one would count as outside if an
        // earlier rectangle were still used.
        game.Click("panel");
        // No widget of the test lies at this place, so the press hits nothing and must not be
        // reported.
        game.Input.MoveTo(game.Stage.Single<FlatWorld>().ToPixels(new(0, -200)));
        game.Input.Press();
        game.Advance(0.1f);
        game.Input.Release();
        game.Advance(0.1f);
        Assert.Equal(0, outside);
        game.Click("other");
        panel.Enabled = false;
        game.Click("other");
        Assert.Equal(1, outside);
    }

    [Fact]
    public void Options_answer_clicks_unless_they_are_locked()
    {
        var group = Add<RadioGroup>("group");
        var told = 0;
        group.AddChangeFunc(() => told++);
        for (var i = 0; i < 3; i++)
        {
            var radio = Add<Radio>($"radio{i}");
            // Steps of 120 keep options that are 100 wide apart, so each click reaches the one it
            // names.
            radio.Transform.AnchoredPosition = new(i * 120, 0);
            radio.Object.AddComponent<BaseButton>();
            radio.imgDian = Add<Image>("on", 20, 20, radio.Transform);
            radio.imgBg = Add<Image>("off", 20, 20, radio.Transform);
            radio.lblInfo = Add<Text>("label", 60, 20, radio.Transform);
            radio.SetGroup(group);
        }
        game.Advance(0.1f);
        group.SelectAtIndex(0);
        game.Click("radio2");
        // Selecting by code and selecting by click each tell the listener once, hence 2. The
        // option chosen before is switched off.
        Assert.Equal((2, 2, false, true), (group.GetSelectIndex(), told, game.Get<Radio>("radio0").State, game.Get<Radio>("radio2").State));
        group.SetIsEnable(false);
        game.Click("radio1");
        Assert.Equal((2, 2), (group.GetSelectIndex(), told));
        // The indices end at 2, so 7 leaves no option selected.
        group.SelectAtIndex(7);
        Assert.Null(group.GetSelectRadio());
    }

    [Fact]
    public void A_badge_sums_what_lies_below()
    {
        game.Expect("Only Can Set Leaf Node");
        var points = RedPointManager.Instance;
        points.Init();
        var seen = new List<int>();
        points.SetRedPointNodeCallBack(RedPointConst.Noble, node => seen.Add(node.pointNum));
        points.SetRedPointNum(RedPointConst.NobleEntrance, 1);
        points.SetRedPointNum(RedPointConst.NobleEntrance, 1);
        points.SetRedPointNum(RedPointConst.NobleReward, 1);
        points.SetRedPointNum(RedPointConst.Noble, 3);
        // The callback runs only when the sum changes. Setting the same 1 again is silent, and the
        // 3 is refused with the expected error because Noble has nodes below it.
        Assert.Equal([1, 2], seen);
        points.Init();
        Assert.Equal(0, points.GetRedPointNum(RedPointConst.Noble));
    }

    [Fact]
    public void A_press_beside_a_panel_is_told()
    {
        var panel = Add<ClickOutside>("panel");
        var other = Add<Image>("other");
        other.Transform.AnchoredPosition = new(300, 0);
        var outside = 0;
        panel.onOutside.AddListener(() => outside++);
        game.Click("panel");
        Assert.Equal(0, outside);
        game.Click("other");
        Assert.Equal(1, outside);
    }

    [Fact]
    public void A_button_that_its_press_hid_comes_back_at_rest_and_sounds_again()
    {
        var button = Add<BaseButton>("entry");
        button.m_OnDownEvent.AddListener(() => button.Object.SetActive(false));
        // The second round proves that being hidden in the middle of a press leaves nothing
        // behind: the scale is back at 1, and the next press sounds once more.
        for (var presses = 1; presses <= 2; presses++)
        {
            game.Click("entry");
            game.Advance(0.5f);
            button.Object.SetActive(true);
            Assert.Equal((presses, Vector3.One), (game.Host.Audio.Sounds.Count, button.Transform.LocalScale));
        }
    }

    [Fact]
    public void A_list_of_fixed_length_has_it_while_empty()
    {
        var list = List(new(400, 90), new(400, 200), l => l.showListCount = 5);
        list.SetData(new List<int>());
        // Five rows of 90 with gaps of 10 give 500, although there is no data and so no active
        // row.
        Assert.Equal((500f, ""), (list.scrollRect!.Content.Height, Rows(list)));
    }
}
