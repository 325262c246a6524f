using Lumora.Engine.Testing;

namespace Lumora.Client.Tests.Framework;

/// <summary>Every window key opens its own window class, but for a short list of keys that name no window.</summary>
public sealed class WindowKeyTests
{
    static readonly string[] withoutWindow =
    [
        // Unused keys: nothing opens them.
        WindowConst.VersionUpdateView,
        WindowConst.GameResurrectionWindowOld,
        WindowConst.GetGoldWindow,
        WindowConst.ItemDetailWindow,
        // The base class of the two coin score-flow windows.
        WindowConst.GameLiuShuiOld,
        // Components of the lobby and the table, not windows.
        WindowConst.RunHint,
        WindowConst.ScmjChangeCardAni,
    ];

    /// <summary>Keys whose class has another name.</summary>
    static readonly Dictionary<string, string> classes = new()
    {
        [WindowConst.SmallPopWindow2] = nameof(SmallPopWindow),
        [WindowConst.SmallPopWindow3] = nameof(SmallPopWindow),
        [WindowConst.NetToastWindow] = nameof(ToastWindow),
        [WindowConst.ShowGhost] = "GameShowGhostView",
        [WindowConst.JihuKaima] = "RoundKaiMaWindow",
        // A fixed text and a close button need no code.
        [WindowConst.RuleWindow] = nameof(BaseWindow),
    };

    public static IEnumerable<string> WithWindow => WindowConst.All.Except(withoutWindow);

    [Fact]
    public void Every_key_opens_its_window_class()
    {
        using var game = new Game();
        game.Tolerate("but got nothing"); // they are opened without their data
        var wrong = new List<string>();
        foreach (var key in WithWindow)
        {
            // These two close at once when they have nothing to show, so the next test gives them data.
            if (key is WindowConst.ShowGhost or WindowConst.FirePowerWindow)
                continue;
            var window = App.WindowManager.Open<BaseWindow>(key);
            for (var frames = 0; window == null && frames < 600; frames++)
            {
                game.Frame();
                window = App.WindowManager.GetWindow<BaseWindow>(key);
            }
            if (window?.GetType().Name != classes.GetValueOrDefault(key, key))
                wrong.Add($"{key} opens {window?.GetType().Name ?? "nothing"}");
            App.WindowManager.RealCloseAll();
            game.Frame();
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Theory]
    [InlineData(WindowConst.ShowGhost)]
    [InlineData(WindowConst.FirePowerWindow)]
    public void A_key_that_needs_data_opens_its_window_class(string key)
    {
        var sample = Sample.All(typeof(WindowConst).Assembly).First(sample => sample.Key == key);
        using var showcase = new Showcase(sample, Game.Assets).Wait(0.2f);
        Assert.Equal(classes.GetValueOrDefault(key, key), App.WindowManager.GetWindow<BaseWindow>(key)?.GetType().Name);
    }

    [Fact]
    public void A_key_without_a_template_opens_nothing_and_reports_nothing()
    {
        using var game = new Game();
        foreach (var key in withoutWindow.Append("NoSuchWindow"))
        {
            App.WindowManager.Open(key);
            game.Advance(0.3f);
            Assert.True(App.WindowManager.GetWindowObject(key) == null, $"{key} has a window");
        }
        Assert.Equal(0, App.WindowManager.ShowWindowCount());
        Assert.Empty(game.Warnings);
    }
}
