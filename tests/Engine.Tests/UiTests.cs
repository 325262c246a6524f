/*
 * Drives the widgets through simulated presses, drags and frames, and checks what they report and
 * where they end up. Each test places widgets on the screen, lets listeners write into told, and
 * compares that list, whose order is the order of the events. Add takes an upper left corner with
 * y downwards, while clicks and drags take points on a plane with its origin in the middle and y
 * upwards. Clicking a component waits until presses there are no longer ignored; clicking a point
 * does not wait. Disposing the screen fails the test if an error is left in the log.
 */
using System.Numerics;
using Lumora.Engine.Ui;

namespace Lumora.Engine.Tests;

public sealed partial class UiTests : IDisposable
{
    readonly UiScreen screen = new();
    readonly List<string> told = [];

    public void Dispose() => screen.Dispose();

    /// <summary>
    /// The design size is 1280 by 720. A wider window fits by height: 1080 / 720 = 1.5 and 2340 /
    /// 1.5 = 1560, with match 1. A taller one fits by width: 2048 / 1280 = 1.6 and 1536 / 1.6 =
    /// 960, with match 0.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 1280, 720, 1)]
    [InlineData(2340, 1080, 1560, 720, 1)]
    [InlineData(2048, 1536, 1280, 960, 0)]
    public void The_canvas_fits_the_window(int width, int height, float canvasWidth, float canvasHeight, int match)
    {
        (screen.Host.Screen.Width, screen.Host.Screen.Height) = (width, height);
        screen.Frames();
        Assert.Equal(new Vector2(canvasWidth, canvasHeight), screen.Root.Size);
        Assert.Equal(match, screen.World.Match);
        // The far corner in pixels must be half a canvas away from the middle, in both directions.
        var corner = screen.World.ToPlane(new(width, height));
        Assert.Equal(canvasWidth / 2, corner.X, 2);
        Assert.Equal(canvasHeight / 2, corner.Y, 2);
    }

    [Fact]
    public void A_covering_mask_refuses_the_click_until_it_is_gone()
    {
        var button = AddButton(100, 100, "below");
        var mask = screen.Add<Image>(0, 0, 1280, 720);
        mask.Colour = Colour.Clear; // what one does not see still takes presses
        screen.Frames();
        screen.Click(button);
        Assert.Empty(told);
        Assert.Equal(mask.Object, screen.World.HitTest(button.Transform.Middle()));

        // The mask stays where it is, and only its group lets presses through to the button below.
        mask.Object.AddComponent<CanvasGroup>().BlocksPresses = false;
        screen.Click(button);
        Assert.Equal(["below"], told);
    }

    [Fact]
    public void Canvases_sort_and_groups_keep_the_pointer_off()
    {
        var first = AddButton(100, 100, "first");
        var second = AddButton(100, 100, "second");
        screen.Frames();
        // Both buttons share one place, and the one added later is on top, so "second" hears this
        // click.
        screen.Click(first);
        var canvas = first.Object.AddComponent<Canvas>();
        (canvas.OverrideSorting, canvas.SortingOrder) = (true, 5);
        screen.Click(first);
        // The layer counts before the order: this canvas wins over an order of 5 without having
        // one set.
        var above = second.Object.AddComponent<Canvas>();
        (above.OverrideSorting, above.SortingLayer) = (true, "UI");
        screen.Click(first);
        Assert.Equal(["second", "first", "second"], told);

        // Disabled, but it still blocks presses.
        second.Object.AddComponent<CanvasGroup>().Interactable = false;
        screen.Click(first.Transform.Middle());
        Assert.Equal(3, told.Count);
    }

    [Fact]
    public void The_second_half_of_a_double_click_does_not_meet_what_has_come_or_gone_since()
    {
        AddButton(100, 100, "below");
        var window = AddButton(100, 100, "window");
        var same = AddButton(300, 100, "same");
        var near = AddButton(470, 100, "near");
        // The first click takes the window away and uncovers "below" under the resting pointer,
        // which the next two clicks must not reach.
        window.OnClick.AddListener(() => window.Object.SetActive(false));
        screen.Frames();
        var at = window.Transform.Middle();
        screen.Click(at);
        screen.Click(at);
        // An ignored press must not leave a touch behind either.
        Assert.Empty(screen.Host.Input.Touches);
        screen.Click(at);
        Assert.Equal(["window"], told);

        // Nor what appears where nothing was.
        screen.Frames(30);
        told.Clear();
        // The late button will cover this point: it spans -40 to 120 across and -180 to -236 in
        // height.
        var empty = new Vector2(0, -200);
        screen.Click(empty);
        AddButton(600, 540, "late");
        screen.Frames();
        screen.Click(empty);
        Assert.Empty(told);
        screen.Frames(30);
        screen.Click(empty);
        Assert.Equal(["late"], told);

        // Quick clicks on one button, or on two, all count.
        told.Clear();
        // The two buttons are only 10 units apart, and clicking by point adds no wait, so these
        // are as quick as the clicks refused above.
        foreach (var button in new[] { same, same, near, same, near, near })
            screen.Click(button.Transform.Middle());
        Assert.Equal(["same", "same", "near", "same", "near", "near"], told);
    }

    [Fact]
    public void What_commits_is_pressed_only_by_who_could_read_it()
    {
        var opener = AddButton(100, 100, "opener");
        var pay = AddButton(100, 100, "pay");
        // A button that commits is guarded more strictly: it refuses presses that follow closely
        // on its appearance under the pointer.
        pay.Commits = true;
        pay.Object.SetActive(false);
        opener.OnClick.AddListener(() => pay.Object.SetActive(true));
        screen.Frames();
        var at = opener.Transform.Middle();

        // Slower than a double click, and again and again, also by a hand that is not quite still.
        for (var i = 0; i < 6; i++)
        {
            // The first click shows pay in the same place. The other five come 34 frames apart and
            // up to 20 units away, and each is refused.
            screen.Click(at + new Vector2(4 * i, 0));
            screen.Frames(34);
        }
        Assert.Equal(["opener"], told);
        // A pause of a full second lets the next click count, after the shorter pauses did not.
        screen.Frames(60);
        screen.Click(at);
        Assert.Equal(["opener", "pay"], told);

        // A double click pays once, and the next question on the same button is a new one.
        screen.Click(at);
        // Hiding and showing the button makes it a new question, so a click 40 frames later is
        // still refused.
        pay.Object.SetActive(false);
        pay.Object.SetActive(true);
        screen.Frames(40);
        screen.Click(at);
        Assert.Equal(["opener", "pay"], told);

        // It has appeared just as the player pressed something else there; who then aims at it need not wait.
        pay.Object.SetActive(false);
        screen.Click(new Vector2(0, -200));
        pay.Object.SetActive(true);
        screen.Frames(10);
        screen.Click(at);
        Assert.Equal(["opener", "pay"], told);
        // This press falls elsewhere after pay has appeared. The return to the button then shows
        // intent, and 15 frames are enough where 40 were not before.
        screen.Click(new Vector2(0, -200));
        screen.Frames(15);
        screen.Click(at);
        Assert.Equal(["opener", "pay", "pay"], told);
    }

    /// <summary>
    /// The thumb is 50 high in a bar of 200, which leaves a way of 150. Dragging it down by 60 uses
    /// 60 / 150 = 0.4, and 0.6 is left; Part.Y is 1 at the top and 0 at the end.
    /// </summary>
    [Theory]
    [InlineData(150, 0)] // drags the thumb to the end
    [InlineData(60, 0.6f)]
    public void A_scroll_bar_moves_the_list_its_own_way(float down, float left)
    {
        var list = screen.Add<ScrollView>(100, 100, 300, 200);
        (list.Content.Height, list.Elastic) = (800, false);
        var bar = screen.Add<ScrollBar>(400, 100, 18, 200);
        bar.view = list;
        // The height fits the list: it shows 200 of 800, a quarter, and 50 is a quarter of the
        // bar.
        bar.thumb = screen.Add<Image>(0, 0, 6, 50, bar.Transform).Transform;
        (bar.thumb.AnchorMin, bar.thumb.AnchorMax, bar.thumb.Pivot) = (new(0.5f), new(0.5f), new(0.5f));
        screen.Frames(2);
        // With the thumb at the top, its middle is 100 - 25 = 75 above the middle of the bar.
        var top = bar.Transform.Middle() + new Vector2(0, 75);
        screen.Drag(top, new(0, -down));
        Assert.Equal(left, list.Part.Y, 2);

        // A press on the track brings the thumb there.
        screen.Click(top);
        Assert.Equal(1, list.Part.Y, 2);
    }

    [Fact]
    public void A_press_bubbles_to_its_button_and_counts_only_where_it_began()
    {
        var button = AddButton(100, 100, "button");
        button.Caption = "确定";
        var other = AddButton(100, 300, "other");
        // The label now takes the press itself, so the click counts only if it is passed up to the
        // button.
        button.Words!.TakesPresses = true;
        screen.Frames();
        screen.Click(button);
        // Pressed on one button and released on another: neither may report a click, and the first
        // must not stay pressed.
        screen.Drag(button.Transform.Middle(), other.Transform.Middle() - button.Transform.Middle());
        Assert.False(button.Pressed);
        button.Interactable = false;
        screen.Click(button);
        Assert.Equal(["button"], told);
    }

    [Fact]
    public void A_failing_handler_is_logged_and_the_next_one_hears()
    {
        var button = AddButton(100, 100, "after");
        // Removes the listener that AddButton added, which would otherwise put "after" into the
        // list too early.
        button.OnClick.RemoveAllListeners();
        button.OnClick.AddListener(() => throw new InvalidOperationException("broken"));
        button.OnClick.AddListener(Once);
        button.OnClick.AddListener(() => told.Add("after"));
        screen.Frames();
        screen.Click(button);
        // Taking the errors also empties the log; otherwise the expected one would fail the test
        // on disposal.
        Assert.Contains("broken", Assert.Single(screen.TakeErrors()));
        Assert.Equal(["once", "after"], told);

        // It removes itself while the event is being raised, and the listener behind it must still
        // be called.
        void Once()
        {
            told.Add("once");
            button.OnClick.RemoveListener(Once);
        }
    }

    [Fact]
    public void A_list_is_dragged_runs_on_springs_back_and_does_not_click()
    {
        var list = screen.Add<ScrollView>(100, 100, 300, 400);
        var column = list.Content.Object.AddComponent<Column>();
        (column.Gap, column.Stretch) = (10, true);
        // Only the height follows the rows; the width stays that of the list, and the column
        // stretches the rows to it.
        list.Content.Object.AddComponent<Fit>().Width = false;
        for (var i = 0; i < 20; i++)
        {
            var row = new SceneObject($"row{i}", list.Content).AddComponent<Button>();
            row.Transform.SizeDelta = new(0, 90);
            var name = row.Object.Name;
            row.OnClick.AddListener(() => told.Add(name));
        }
        screen.Frames();
        // Twenty rows of 90 have nineteen gaps of 10 between them, which makes 1990.
        Assert.Equal(20 * 100 - 10, list.Content.Height);
        Assert.Equal(300, list.Content.Child(3).Width);
        var middle = list.Transform.Middle();

        screen.Drag(middle, new(0, 150));
        var released = list.Content.AnchoredPosition.Y;
        // A positive position means that the content has moved up. It may be a little past 150,
        // because the list can already be running on.
        Assert.InRange(released, 140, 175);
        screen.Frames(60);
        Assert.True(list.Content.AnchoredPosition.Y > released + 20, "It should run on after a quick drag");
        // The drag began and ended on rows, which are buttons, and must not count as a click.
        Assert.Empty(told);

        list.ScrollToTop();
        screen.Drag(middle, new(0, -200));
        // At the top there is nothing more to pull down, so the content goes past its edge, by no
        // more than the pointer moved, and then returns to 0.
        Assert.InRange(list.Content.AnchoredPosition.Y, -200, -20);
        screen.Frames(90);
        Assert.Equal(0, list.Content.AnchoredPosition.Y, 1);

        screen.Host.Input.Scroll(-2);
        screen.Play();
        screen.Frames(60);
        // Two steps of the wheel move the content by 60 each.
        Assert.Equal(120, list.Content.AnchoredPosition.Y, 1);
        screen.Click(middle);
        // The middle is 200 below the list's top, and with 120 scrolled that is 320 into the
        // content. Row 3 covers 300 to 390.
        Assert.Equal(["row3"], told);

        // Clipped content receives no presses.
        screen.Click(new Vector2(middle.X, middle.Y + 220));
        Assert.Single(told);
    }

    [Fact]
    public void A_drag_goes_to_the_list_that_moves_that_way_and_to_a_slider_first()
    {
        var outer = screen.Add<ScrollView>(100, 100, 300, 400);
        outer.Content.Height = 1000;
        var inner = screen.Add<ScrollView>(0, 0, 300, 300, outer.Content);
        (inner.Vertical, inner.Horizontal) = (false, true);
        inner.Content.Width = 900;
        var slider = screen.Add<Slider>(50, 320, 200, 40, outer.Content);
        screen.Frames();
        var middle = inner.Transform.Middle();
        screen.Drag(middle, new(-100, 20));
        // The inner list can move by 900 - 300 = 600, so a drag of 100 is a sixth of its way, with
        // some room for running on.
        Assert.InRange(inner.Part.X, 100 / 600f, 115 / 600f);
        Assert.Equal(0, outer.Content.AnchoredPosition.Y);
        screen.Drag(slider.Transform.Middle(), new(50, 50));
        // The press in the middle gives 0.5, and 50 of the slider's 200 units add 0.25. The equal
        // movement downwards must not reach the list.
        Assert.Equal(0.75f, slider.Value, 2);
        Assert.Equal(0, outer.Content.AnchoredPosition.Y);
        // Mostly vertical, so the drag passes from the inner list, where it starts, to the outer
        // one.
        screen.Drag(middle, new(10, 100));
        Assert.InRange(outer.Content.AnchoredPosition.Y, 90, 130);
    }

    [Fact]
    public void A_recycling_list_holds_cells_only_for_what_shows()
    {
        var cells = new Cells();
        var list = screen.Add<RecyclingList>(100, 100, 300, 460);
        (list.ItemSource, list.DataSource, list.Count, list.Gap) = (cells, cells, 100, 10);
        list.Refill();
        // A cell and its gap take 100, so a height of 460 shows five, the last one in part. They
        // are there before any frame has run.
        Assert.Equal(["0", "1", "2", "3", "4"], Names());
        screen.Frames();
        // Fifty small steps keep the drag slow. The list then shows about 250 to 710, which
        // touches cells 2 to 7.
        screen.Drag(list.Transform.Middle(), new(0, 250), 50);
        list.StopMovement();
        Assert.Equal(["2", "3", "4", "5", "6", "7"], Names());
        // Eight different items have been shown by now, so cells that left must have been used
        // again.
        Assert.InRange(cells.Made, 6, 7);
        list.Count = 3;
        list.Refill();
        Assert.Equal(["0", "1", "2"], Names());

        (list.Vertical, list.Horizontal, list.Count) = (false, true, 100);
        // Sideways a cell and its gap take 290 of the 300 units, so the list starts at item 10 and
        // shows only the edge of 11.
        list.Refill(10);
        Assert.Equal(["10", "11"], Names());
        list.Part = new(1, 0);
        Assert.Equal(["98", "99"], Names());

        // Cells are listed in the order they were handed out, so they are sorted by number before
        // the comparison.
        IEnumerable<string> Names() => cells.Out.Select(c => c.Object.GetComponent<Text>()!.Value).OrderBy(int.Parse);
    }

    [Fact]
    public void Groups_follow_their_content_at_once()
    {
        var row = screen.Add<Row>(0, 0, 400, 50);
        (row.Gap, row.Padding) = (10, new(20, 0, 20, 0));
        var icon = Child<Image>(row, 40, 40);
        var words = Child<Text>(row, 0, 0);
        (words.FontSize, words.Value) = (20, "金币");
        var rest = Child<Image>(row, 10, 30);
        rest.Object.AddComponent<LayoutItem>().Grow = 1;
        row.Transform.LayoutNow();
        Assert.Equal(40, words.Transform.Width);
        // From 400 go the padding of 2 * 20, the icon, the words and two gaps of 10, and the one
        // child that grows gets the other 260.
        Assert.Equal(400 - 40 - 40 - 40 - 20, rest.Transform.Width);
        Assert.Equal(
            [20, 70, 120],
            new Component[] { icon, words, rest }.Select(c => c.Transform.AnchoredPosition.X - c.Transform.Width / 2)
        );

        words.Value = "很多金币";
        row.Transform.LayoutNow();
        Assert.Equal(80, words.Transform.Width);
        Assert.Equal(220, rest.Transform.Width);

        icon.Object.SetActive(false);
        screen.Frames();
        // A hidden child takes neither width nor a gap, so the words move to the padding's edge.
        Assert.Equal(20, words.Transform.AnchoredPosition.X - words.Transform.Width / 2);
        row.Transform.Width = 500;
        screen.Frames();
        Assert.Equal(500 - 40 - 80 - 10, rest.Transform.Width);

        // Words that grow with the row keep the width that it gives them.
        words.Object.AddComponent<LayoutItem>().Grow = 1;
        screen.Frames();
        // Two children that grow equally share what is left after the padding and one gap, 225
        // each, whatever the words measure.
        Assert.Equal((500 - 40 - 10) / 2, words.Transform.Width);
        var version = screen.Stage.Version;
        screen.Frames(3);
        // An unchanged version shows that the layout has settled and does not keep changing
        // itself.
        Assert.Equal(version, screen.Stage.Version);

        var column = screen.Add<Column>(500, 100, 100, 200);
        column.Gap = 8;
        var (upper, lower) = (Child<Image>(column, 100, 30), Child<Image>(column, 100, 30));
        column.Transform.LayoutNow();
        Assert.Equal(30 + 8, upper.Transform.AnchoredPosition.Y - lower.Transform.AnchoredPosition.Y);

        var grid = screen.Add<Grid>(0, 100, 320, 0);
        (grid.Gap, grid.GapY) = (10, 20);
        grid.Object.AddComponent<Fit>().Width = false;
        for (var i = 0; i < 7; i++)
            Child<Image>(grid, 100, 50);
        grid.Transform.LayoutNow();
        // Three cells of 100 and two gaps of 10 fill the 320 exactly, so seven cells make three
        // rows.
        Assert.Equal(3 * 50 + 2 * 20, grid.Transform.Height);
        // Child 4 is the middle one of the second row: 110 + 50 across, and 50 + 20 + 25 down.
        Assert.Equal(new Vector2(160, -95), grid.Transform.Child(4).AnchoredPosition);
    }

    [Fact]
    public void Of_a_group_one_toggle_is_on()
    {
        var group = screen.Add<ToggleGroup>(100, 100, 400, 40);
        group.OnChanged.AddListener((int i) => told.Add($"{i}"));
        var toggles = Enumerable.Range(0, 3).Select(i => screen.Add<Toggle>(i * 100, 0, 0, 0, group.Transform)).ToList();
        foreach (var toggle in toggles)
            toggle.Style = "radio";
        screen.Frames();
        // The second press on 2 neither turns it off nor reports anything, so four clicks give
        // three entries.
        foreach (var pressed in new[] { 1, 2, 2, 0 })
            screen.Click(toggles[pressed]);
        Assert.Equal(["1", "2", "0"], told);
        Assert.Equal([true, false, false], toggles.Select(t => t.IsOn));
    }

    [Fact]
    public void A_drop_down_opens_over_everything_and_closes_with_the_choice()
    {
        var down = screen.Add<DropDown>(100, 600, 270, 52);
        down.Items = "8 局|16 局|24 局";
        down.OnChanged.AddListener((int i) => told.Add($"{i}"));
        var cover = screen.Add<Image>(0, 0, 1280, 590); // the list must open above the field, and over this
        screen.Frames();
        screen.Click(down);
        Assert.True(down.IsOpen);
        // An open list has an object for each item, named after its words, and this finds the
        // choice by that name.
        screen.Click(screen.Stage.Find("24 局")!.GetComponent<Button>()!);
        Assert.False(down.IsOpen);
        Assert.Equal(("24 局", 2), (down.Caption, down.Selected));
        screen.Click(down);
        // A press outside closes the list without a choice, so told gains no entry.
        screen.Click(cover);
        Assert.False(down.IsOpen);
        Assert.Equal(["2"], told);
    }

    [Fact]
    public void A_resting_screen_of_300_widgets_allocates_nothing()
    {
        for (var i = 0; i < 100; i++)
        {
            var button = screen.Add<Button>(i % 10 * 120 + 20, i / 10 * 64 + 20, 110, 56);
            (button.Style, button.Caption) = ("primary", $"按钮 {i}");
            screen.Add<Image>(i % 10 * 120 + 20, i / 10 * 64 + 20).Sprite = "icon/coin";
        }
        using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(1280, 720));
        // Layout and a first drawing are done before anything is measured, so that their one-time
        // work does not count.
        screen.Frames(3);
        screen.World.Draw(surface.Canvas);
        var drawn = screen.Stage.Version;
        Allocations.AtMost(0, () => screen.Frames(100));
        Assert.Equal(drawn, screen.Stage.Version);

        // Drawn again all the same, as when something moves elsewhere.
        Allocations.AtMost(
            100 * 64,
            () =>
            {
                // The limit of 6400 allows 64 for each of the hundred drawings.
                for (var i = 0; i < 100; i++)
                {
                    screen.Stage.MarkChanged();
                    screen.World.Draw(surface.Canvas);
                }
            }
        );
    }

    /// <summary>
    /// The text serves both as the object's name and as the entry in told.
    /// </summary>
    Button AddButton(float x, float y, string says)
    {
        var button = screen.Add<Button>(x, y, 160, 56, name: says);
        button.Style = "primary";
        button.OnClick.AddListener(() => told.Add(says));
        return button;
    }

    /// <summary>
    /// Sets only the size and leaves anchors and position to the group, unlike the screen's Add,
    /// which places the widget itself.
    /// </summary>
    static T Child<T>(Component parent, float width, float height)
        where T : Component, new()
    {
        var made = new SceneObject(typeof(T).Name, parent.Transform).AddComponent<T>();
        made.Transform.SizeDelta = new(width, height);
        return made;
    }

    /// <summary>
    /// Lends cells to the list and fills them. A cell is either in Out or in the pool, and Made
    /// counts only those newly created, so the test can see both what shows and how much is reused.
    /// </summary>
    sealed class Cells : IItemSource, IDataSource
    {
        readonly Stack<Transform> pool = [];

        public List<Transform> Out { get; } = [];
        public int Made { get; private set; }

        public SceneObject GetObject(int index)
        {
            if (!pool.TryPop(out var cell))
            {
                Made++;
                cell = new SceneObject("cell").Transform;
                cell.SizeDelta = new(280, 90);
                // ProvideData relies on this component, so it must be there before the cell is
                // handed out.
                cell.Object.AddComponent<Text>();
            }
            Out.Add(cell);
            return cell.Object;
        }

        public void ReturnObject(Transform cell)
        {
            // Without this, a cell waiting in the pool would still be counted among those that
            // show.
            Out.Remove(cell);
            pool.Push(cell);
        }

        public void ProvideData(Transform cell, int index) => cell.Object.GetComponent<Text>()!.Value = $"{index}";
    }
}
