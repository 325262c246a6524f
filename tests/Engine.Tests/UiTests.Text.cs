/*
 * Covers how Text measures and draws its words and how TextInput edits them with simulated keys
 * and clicks. The tests share the screen and the told list with the rest of this class. Input is
 * only queued by Type and Strike; Play runs the frames that deliver it, so it has to come before
 * the result is read. Widgets are placed by their upper left corner with y downwards, while clicks
 * and carets use a plane with its origin in the middle and y upwards.
 */
using System.Numerics;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Engine.Tests;

/// <summary>Text input, measuring and labels.</summary>
public sealed partial class UiTests
{
    [Theory]
    [InlineData("确 定")]
    [InlineData("确  定")]
    public void A_button_draws_its_two_characters_without_the_spaces_between(string caption)
    {
        var text = screen.Add<Text>(0, 0);
        (text.Style, text.Value) = ("button", "确定");
        // The plain two characters are measured in the same style first and serve as the measure
        // for the spaced captions.
        var width = text.PreferredWidth;
        text.Value = caption;
        Assert.Equal((width, caption), (text.PreferredWidth, text.Plain));
    }

    /// <summary>Amounts and English keep theirs, and so does what players type.</summary>
    [Theory]
    [InlineData("好评哦!谢谢,再见", "好评哦！谢谢，再见", true)]
    [InlineData("OK, 12,300!", "OK, 12,300!", true)]
    [InlineData("好,来", "好,来", false)]
    public void Narrow_punctuation_after_Chinese_is_drawn_in_full_width(string typed, string drawn, bool markup)
    {
        var text = screen.Add<Text>(0, 0);
        (text.Markup, text.Value) = (markup, typed);
        // The expected width comes from a text without markup, where the punctuation is left as
        // written. Plain must still return what was typed, so only the drawing changes.
        Assert.Equal((Width(drawn), typed), (text.PreferredWidth, text.Plain));

        float Width(string words)
        {
            var other = screen.Add<Text>(0, 0);
            (other.Markup, other.Value) = (false, words);
            return other.PreferredWidth;
        }
    }

    [Fact]
    public void A_gradient_follows_its_texts_colour()
    {
        var text = screen.Add<Text>(0, 0, 100, 60);
        (text.Value, text.Colour, text.LowerColour) = ("胡", new(1, 0, 0), new Colour(0, 0, 0));
        // Only the upper colour changes between the two pictures. A gradient kept from the first
        // drawing would make them equal.
        var before = Drawn();
        text.Colour = new(0, 0, 1);
        Assert.NotEqual(before, Drawn());

        byte[] Drawn()
        {
            using var picture = new SKBitmap(1280, 720);
            using var canvas = new SKCanvas(picture);
            screen.World.Draw(canvas);
            return picture.Bytes;
        }
    }

    [Fact]
    public void Chinese_is_typed_selected_cut_and_pasted()
    {
        var field = screen.Add<TextInput>(100, 100, 300, 52);
        field.MaxLength = 6;
        field.OnBeginEdit.AddListener(() => told.Add("begin"));
        field.OnChanged.AddListener(told.Add);
        field.OnEndEdit.AddListener((string words) => told.Add($"end {words}"));
        screen.Frames();
        var input = screen.Host.Input;
        // No field has the focus yet, so these keys must go nowhere.
        input.Type("nobody writes yet");
        screen.Play();
        Assert.Equal("", field.Value);

        screen.Click(field);
        var foot = field.CaretFoot;
        // The window's top is at 360, so the field reaches from 260 down to 208 and its lower half
        // begins at 234.
        Assert.InRange(foot.Y, 360 - 152, 360 - 126); // in the field's lower half
        input.Type("中文");
        screen.Play();
        // A Chinese character is as wide as the font size, so two of them move the caret by twice
        // that.
        Assert.Equal(foot.X + 2 * field.FontSize, field.CaretFoot.X, 0.01f);
        input.Type("🀄麻将很好玩");
        screen.Play();
        // The limit is 6 characters, and the tile counts as one although it takes two chars in a
        // string. The last two typed characters are dropped.
        Assert.Equal("中文🀄麻将很", field.Value);

        // Backspace takes 很 from the end. Home and two steps right put the caret before the tile,
        // and Delete removes it whole.
        foreach (var key in new[] { Key.Backspace, Key.Home, Key.Right, Key.Right, Key.Delete })
            input.Strike(key);
        screen.Play();
        Assert.Equal("中文麻将", field.Value);
        // The caret stands after 中文, so two steps left with Shift select both. They are cut and
        // then pasted behind 麻将.
        input.Hold(Key.Shift, true);
        input.Strike(Key.Left);
        input.Strike(Key.Left);
        input.Hold(Key.Shift, false);
        input.Strike(Key.Cut);
        input.Strike(Key.End);
        input.Strike(Key.Paste);
        screen.Play();
        Assert.Equal("麻将中文", field.Value);

        var next = screen.Add<TextInput>(100, 200, 300, 52);
        screen.Frames();
        input.Strike(Key.Tab);
        screen.Play();
        Assert.True(next.Focused);
        // Nothing is at this point, and a press outside the field ends the editing.
        screen.Click(new Vector2(400, -200));
        Assert.False(next.Focused);
        Assert.Equal("begin", told[0]);
        Assert.Equal("end 麻将中文", told[^1]);
    }

    [Fact]
    public void A_short_text_after_a_long_one_is_shown_from_its_start()
    {
        var field = screen.Add<TextInput>(100, 100, 300, 52);
        field.Focus();
        var input = screen.Host.Input;
        foreach (var text in new[] { new string('长', 30), "短" })
        {
            input.Strike(Key.SelectAll);
            input.Type(text);
            screen.Play();
            Snapshot.Png(screen.Stage, 1280, 720, Colour.Black); // drawing scrolls to the caret
        }
        // This is 18 units inside the field's left edge, at half its height. With the text shown
        // from its start, the caret lands before 短; a scroll left over from the long text would
        // put it behind.
        screen.Click(new Vector2(100 + 18 - 640, 360 - 126));
        input.Type("很");
        screen.Play();
        Assert.Equal("很短", field.Value);
    }

    [Fact]
    public void Words_are_measured_in_the_call_that_sets_them()
    {
        var text = screen.Add<Text>(0, 0);
        (text.FontSize, text.Value) = (20, "三个字");
        Assert.Equal(60, text.PreferredWidth);
        text.Value = "<color=#FF5400>三</color>个<size=40>字</size>";
        // Markup takes no width itself: two characters of 20 and one of 40 make 80.
        Assert.Equal(80, text.PreferredWidth);
        Assert.Equal("三个字", text.Plain);
        text.Value = Text.Literal("<b>我</b>");
        Assert.Equal("<b>我</b>", text.Plain);
        text.Markup = false;
        text.Value = "<b>";
        Assert.Equal("<b>", text.Plain);

        // Five characters a line; the comma may not begin the third.
        text.Value = "一二三四五六七八九，十";
        text.Transform.Width = 100;
        // At font size 20 a line is 28 high, and the eleven characters need three lines.
        Assert.Equal(3 * 28, text.PreferredHeight);
        Assert.Equal(new Vector2(100, 84), text.Measure(100));
        // A number stays with its unit on the second line.
        text.Value = "一二三四12倍";
        // The width of 80 shows that 12 did not stay on the first line, where only the four
        // characters before it stand.
        Assert.Equal(new Vector2(80, 56), text.Measure(110));

        var fit = text.Object.AddComponent<Fit>();
        text.Value = "两字";
        fit.Apply();
        Assert.Equal(new Vector2(40, 28), text.Transform.Size);

        // A name that may not wrap stays on one line, and is cut.
        (text.Value, text.Wrap, text.Overflow, fit.MaxWidth) = ("一二三四五六七八九十", false, Overflow.Ellipsis, 100);
        // Ten characters would be 200 wide. The limit of 100 cuts them, and the height stays that
        // of one line.
        fit.Apply();
        Assert.Equal(new Vector2(100, 28), text.Transform.Size);
    }

    [Fact]
    public void Whatever_a_player_types_is_seen()
    {
        var text = screen.Add<Text>(100, 100, 120, 40);
        var empty = Snapshot.Png(screen.Stage);
        // The last one is in no typeface.
        foreach (var sign in (string[])["😂", "❤️", "Ж", "한", "\U0010FFF0"])
        {
            text.Value = sign;
            Assert.NotEqual(empty, Snapshot.Png(screen.Stage));
        }
        text.Value = "👍🏽\u200E";
        // The hand, its skin tone and the invisible direction mark together are one sign, one font
        // size wide.
        Assert.Equal(text.FontSize, text.PreferredWidth);
    }

    [Fact]
    public void A_label_takes_another_text_without_allocating_and_looks_like_a_new_one()
    {
        string[] texts = ["一个很长很长很长很长的名字", "房号:208631", "", "两行\n<b>文字</b>", "短"];
        using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(1280, 720));
        var canvas = surface.Canvas;
        var reused = AddLabel();
        // Changing the words, running a frame and drawing are measured together, for all five
        // texts.
        Allocations.AtMost(0, ShowAll);

        foreach (var text in texts)
        {
            reused.Object.SetActive(true);
            reused.Value = text;
            var shown = Snapshot.Png(screen.Stage);
            // The used label is hidden before the new one is made in the same place, so each
            // picture shows just one of them.
            reused.Object.SetActive(false);
            var fresh = AddLabel();
            fresh.Value = text;
            Assert.Equal(Snapshot.Png(screen.Stage), shown);
            fresh.Object.DestroyNow();
        }

        Text AddLabel()
        {
            // Both labels get the same place and settings, so a difference in the pictures can
            // only come from what the used one kept of its earlier texts.
            var label = screen.Add<Text>(100, 100, 120, 40);
            (label.MinSize, label.Overflow) = (16, Overflow.Ellipsis);
            return label;
        }

        void ShowAll()
        {
            foreach (var text in texts)
            {
                reused.Value = text;
                screen.Frames();
                screen.World.Draw(canvas);
            }
        }
    }
}
