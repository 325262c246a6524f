using Lumora.Engine.Art;
using Lumora.Engine.Ui;

namespace Lumora.Engine.Tests;

/// <summary>Every widget in every state on one sheet. With UI_SHEET=file.png the picture is kept, to be looked at.</summary>
public sealed class UiSheet : IDisposable
{
    readonly UiScreen screen = new();

    public void Dispose() => screen.Dispose();

    [Fact]
    public void Every_widget_shows_in_every_state()
    {
        Build();
        screen.Frames(2);
        var png = Snapshot.Png(screen.Stage);
        if (Environment.GetEnvironmentVariable("UI_SHEET") is { Length: > 0 } file) File.WriteAllBytes(file, png);
        Assert.True(png.Length > 100_000, "The sheet is almost empty");
    }

    sealed class Held : Button
    {
        public void Press() => Down(default);
    }

    void Build()
    {
        var sheet = screen.Add<Image>(0, 0, 1280, 720);
        sheet.Sprite = "window";
        Title(92, 18, 200, 44, "组件");
        screen.Add<Button>(24, 14).Style = "back";
        var x = 604f;
        foreach (var (kind, amount) in new[] { ("coin", "128.6万"), ("diamond", "1,280"), ("premium", "66"), ("bean", "3,450") })
        {
            var pill = screen.Add<Button>(x, 14, 154, 48);
            pill.Sprite = "pill-" + kind;
            pill.Caption = amount;
            pill.Words!.Colour = Colour.Parse("ivory-50");
            x += 166;
        }

        // Buttons at rest, under the pointer, pressed, and off.
        var y = 100f;
        foreach (var (style, words) in new[] { ("primary", "创建房间"), ("secondary", "邀请好友"), ("quiet", "取消"), ("danger", "退出游戏") })
        {
            for (var state = 0; state < 3; state++)
            {
                var button = state == 1 ? screen.Add<Held>(24 + 176, y, 160, 56) : screen.Add<Button>(24 + state * 176, y, 160, 56);
                button.Style = style;
                button.Caption = state switch { 0 => words, 1 => "按下", _ => "不可用" };
                if (state == 2) button.Interactable = false;
                (button as Held)?.Press();
            }
            y += 76;
        }
        x = 24;
        foreach (var style in new[] { "back", "close", "help", "round" })
        {
            var button = screen.Add<Button>(x, 412);
            button.Style = style;
            if (style == "round") button.Icon = "settings";
            x += 68;
        }
        var progress = screen.Add<Progress>(260, 512, 284, 16);
        progress.Value = 0.68f;
        Label(260, 530, 284, 24, "68%", "gold-200").Align = Align.Right;
        var slider = screen.Add<Slider>(24, 500, 200, 40);
        slider.Value = 0.4f;
        var ring = screen.Add<Image>(24, 560, 56, 56);
        (ring.Sprite, ring.Fill, ring.Amount) = ("face-mei", FillKind.Clockwise, 0.7f);
        var round = screen.Add<Image>(96, 560, 56, 56);
        (round.Sprite, round.Radius) = ("face-mei", 28);
        var grey = screen.Add<Image>(168, 560, 56, 56);
        (grey.Sprite, grey.Grey) = ("face-mei", true);
        var tinted = screen.Add<Image>(240, 560, 56, 56);
        (tinted.Sprite, tinted.Colour) = ("face-mei", new(1, 0.7f, 0.7f, 0.6f));
        var digits = screen.Add<Digits>(320, 560, 220, 56);
        (digits.Set, digits.Value) = ("win_score", "+128");
        var line = screen.Add<Line>(24, 640);
        (line.StartWidth, line.EndWidth, line.Colour) = (2, 12, Colour.Parse("gold-400"));
        line.SetPoints([new(0, 0), new(100, 20), new(200, -10), new(300, 10)]);
        var marked = Label(340, 626, 260, 60, "赢 <color=#FF5400>128</color> 分，<size=28><b>清一色</b></size> <color=#FFFFFF80>半透明</color>", "ivory-50");
        marked.Align = Align.Left;

        // A sheet of ivory.
        var dialog = screen.Add<Image>(616, 112, 640, 584);
        dialog.Sprite = "dialog";
        var inside = dialog.Transform;
        var ribbon = screen.Add<Image>(796, 84, 280, 64);
        ribbon.Sprite = "ribbon";
        var ribbonText = new SceneObject("Text", ribbon.Transform).AddComponent<Text>();
        ribbonText.Transform.Fill();
        (ribbonText.Style, ribbonText.Value, ribbonText.LetterSpacing) = ("title", "常用组件", 4);
        (ribbonText.Colour, ribbonText.LowerColour) = (Colour.Parse("gold-200"), Colour.Parse("gold-400"));

        var empty = screen.Add<TextInput>(32, 52, 270, 52, inside);
        empty.Placeholder = "请输入昵称";
        var written = screen.Add<TextInput>(32, 116, 270, 52, inside);
        written.Value = "荔湾阿梅";
        written.Focus();
        var secret = screen.Add<TextInput>(32, 180, 270, 52, inside);
        (secret.Kind, secret.Value) = (InputKind.Password, "123456");

        var tabs = screen.Add<Tabs>(32, 246, 270, 48, inside);
        tabs.Items = "战绩|规则|聊天";
        x = 32;
        foreach (var (style, on) in new[] { ("check", false), ("check", true), ("switch", false), ("switch", true) })
        {
            var toggle = screen.Add<Toggle>(x, 310, 0, 0, inside);
            toggle.Style = style;
            toggle.IsOn = on;
            x += toggle.Transform.Width + 12;
        }
        var radios = screen.Add<ToggleGroup>(32, 360, 270, 40, inside);
        var row = radios.Object.AddComponent<Row>();
        (row.Gap, row.Pack) = (24, Align.Left);
        foreach (var rounds in new[] { "8 局", "16 局" })
        {
            var radio = new SceneObject(rounds, radios.Transform).AddComponent<Toggle>();
            (radio.Style, radio.Caption) = ("radio", rounds);
        }
        radios.Selected = 1;
        var down = screen.Add<DropDown>(32, 412, 270, 52, inside);
        down.Items = "8 局|16 局|24 局";

        var list = screen.Add<ScrollView>(328, 52, 276, 250, inside);
        var column = list.Content.Object.AddComponent<Column>();
        (column.Gap, column.Stretch) = (10, true);
        list.Content.Object.AddComponent<Fit>().Width = false;
        foreach (var (back, face, name, coins) in new[] { ("row", "face-hao", "阿豪", "5.8万"), ("row-own", "face-mei", "荔湾阿梅", "128万"), ("row-lit", "face-bo", "荣伯", "996万"), ("row", "face-chen", "陈先生", "1万") })
        {
            var entry = new SceneObject(name, list.Content).AddComponent<Image>();
            entry.Transform.SizeDelta = new(276, 76);
            entry.Sprite = back;
            var picture = screen.Add<Image>(24, 13, 50, 50, entry.Transform);
            (picture.Sprite, picture.Radius) = (face, 25);
            var who = Label(92, 0, 100, 76, name, "ink-900", entry.Transform);
            who.Align = Align.Left;
            var what = Label(160, 0, 96, 76, coins, "gold-800", entry.Transform);
            what.Align = Align.Right;
        }
        var lines = Label(328, 316, 276, 84, "好友房由房主选定玩法和局数，牌局结束后按分数结算。长文字会在这里换行，放不下的部分以省略号结尾，不会跑出边框。", "ink-600", inside);
        (lines.Align, lines.VerticalAlign, lines.Overflow) = (Align.Left, VerticalAlign.Top, Overflow.Ellipsis);
        var fitted = Label(328, 410, 276, 30, "太长的一行会缩小到刚好放得下为止 128,000", "jade-700", inside);
        (fitted.MinSize, fitted.Wrap, fitted.FontSize) = (10, false, 26);
        var notes = screen.Add<TextInput>(328, 452, 276, 96, inside);
        (notes.Multiline, notes.Value) = (true, "第一行\n第二行，写得更长一些，会自动换行");
    }

    Text Title(float x, float y, float width, float height, string words)
    {
        var text = screen.Add<Text>(x, y, width, height);
        (text.Style, text.Value, text.Align) = ("title", words, Align.Left);
        (text.Colour, text.LowerColour) = (Colour.Parse("gold-200"), Colour.Parse("gold-400"));
        return text;
    }

    Text Label(float x, float y, float width, float height, string words, string colour, Lumora.Engine.Transform? parent = null)
    {
        var text = screen.Add<Text>(x, y, width, height, parent);
        (text.Style, text.Value, text.Colour) = ("label", words, Colour.Parse(colour));
        return text;
    }
}
