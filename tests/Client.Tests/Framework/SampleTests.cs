/*
 * Runs the client's samples on a small headless stage and gathers what is wrong with them in one
 * list per test, so that a single run names the faults of many samples. One test looks at each
 * sample's picture, texts and buttons, another sends the back key to the window samples, and a
 * third makes sure that windows, views and panels have a sample at all. ShowsItself decides
 * whether a sample is visible by comparing pixels with and without its subject, and has a theory
 * of its own.
 */
using System.Text.RegularExpressions;
using Lumora.Client.Samples;
using Lumora.Engine.Art;
using Lumora.Engine.Platform;
using Lumora.Engine.Testing;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Client.Tests.Framework;

public sealed class SampleTests
{
    /// <summary>
    /// Two pictures are drawn and compared for each sample, so they are kept small: 160 * 90 =
    /// 14400 pixels, of which FewestPixels is about 0.2 percent.
    /// </summary>
    const int Width = 160,
        Height = 90;

    /// <summary>A picture with fewer drawn pixels than this counts as empty.</summary>
    const int FewestPixels = 30;

    static IReadOnlyList<Sample> Samples => Sample.All(typeof(App).Assembly);

    [Fact]
    public void Every_sample_shows_its_window_without_an_error_a_doubled_word_or_a_silent_button()
    {
        var faults = new List<string>();
        // The library is shared by the samples of the run, and what it reports lands in the same
        // list as the other faults.
        using var art = new ArtLibrary(Game.Assets, faults.Add);
        foreach (var sample in Samples)
        {
            try
            {
                // Each sample runs for its own time At before it is judged, since some are filled
                // only after a while.
                using var shown = new Showcase(sample, Game.Assets, Width, Height, art, scene: "").Wait(sample.At);
                // Compares the proportions of a picture of words with its natural ones and allows
                // 5 percent: a natural 100 by 25 shown at 220 by 50 gives 4.4 / 4 - 1 = 0.1 and is
                // reported, while 200 by 50 passes.
                faults.AddRange(StretchedWords(shown.Stage).Select(image => $"{sample.Title}: the words of {image} are stretched"));
                if (!ShowsItself(shown.Stage, sample.Key))
                    faults.Add($"{sample.Title}: nothing of it is seen after {sample.At} s; fill it, or set At");
                faults.AddRange(shown.Errors.Select(error => $"{sample.Title}: {error}"));
                faults.AddRange(RepeatedWords.On(shown.Stage).Select(text => $"{sample.Title} says a word twice: {text}"));
                faults.AddRange(CarelessButtons(shown.Stage).Select(fault => $"{sample.Title}: {fault}"));
                // This check comes last because it presses buttons and lets the game run on, which
                // would change the stage under the other checks.
                faults.AddRange(SilentButtons(shown.Wait(0.5f)).Select(button => $"{sample.Title}: {button} is pressed without a sound"));
            }
            catch (Exception e)
            {
                // An exception becomes a fault of its sample, so the remaining samples are still
                // tried.
                faults.Add($"{sample.Title}: {e}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>The back key asks whether to quit only when nothing is open.</summary>
    [Fact]
    public void The_back_key_closes_a_window_unless_it_needs_an_answer()
    {
        // Entries are compared with the start of a sample's title: BindAccountWindow covers all
        // its variants, while an entry with a variant after the dot covers only titles that begin
        // that way.
        string[] stays =
        [
            "AndroidUpdateWindow · forced",
            "BindAccountWindow",
            "DisbandVoteWindow",
            "GameResurrectionWindow · a noble",
            "LevelResultWindow · lost", // its buttons come later
            "LiuJuWindow",
            "ScmjChangeCardWindow",
            "ScmjChangeCardWindow · unlimited wins, any suits",
            "ScmjMissCardTypeWindow",
            "UpdateNoticeWindow",
            // Work or a picture that ends by itself.
            "ChangeSceneWindow",
            "DownloadAbProgressWindow",
            "JihuKaima",
            "KaimaView",
            "RequstMaskWindow",
            "RoundKaiMaWindow",
            // It closes its first hint.
            "CreateFriendRoomWindow · first visit",
            // They ask the server, and a sample knows only the rules of Guangdong.
            "MatchWindow",
            "NewMatchWindow",
            "NewResultWindow · Sichuan",
            "RoundResultWindow · last round",
            "ScmjResultWindow",
        ];
        // They pass over a game that goes on below, or quitting is all that is left to do.
        string[] leavesKey =
        [
            "GameShowGhost",
            "GameStartWindow",
            "HintWindow",
            "LegalCheckWindow",
            "NetToastWindow",
            "NewMatchWindow · rises",
            "ScmjRoundChaJiaoWindow",
            "StartEffWindow",
            "SvrBoardWindow · maintenance",
            "ToastWindow",
            "VoiceChatWindow",
        ];
        var faults = new List<string>();
        using var art = new ArtLibrary(Game.Assets, faults.Add);
        // Samples of views and panels are left out, since the test is about the window keys that
        // the window manager knows.
        foreach (var sample in Samples.Where(sample => WindowConst.All.Contains(sample.Key)))
        {
            using var shown = new Showcase(sample, Game.Assets, Width, Height, art, scene: "").Wait(0.3f);
            var before = Open(shown.Stage);
            // A close button must either be marked by isCloseBtn or have the style close or back;
            // one with neither is reported.
            foreach (var window in shown.Stage.FindComponents<BaseWindow>())
                if (window.CloseButton is BaseButton { isCloseBtn: false, Style: not ("close" or "back") } button)
                    faults.Add($"{sample.Title}: {button.Object.Name} closes with the sound of opening");
            // CloseTop tells whether a window took the key. The open windows are read before it
            // and again half a second later, and a difference counts as closing.
            var takesKey = App.WindowManager.CloseTop();
            var closes = before != Open(shown.Wait(0.5f).Stage);
            // Equal values are the fault here: a listed window must not take the key, and an
            // unlisted one must. HintWindow is listed, so takesKey has to be false for it.
            if (takesKey == leavesKey.Any(sample.Title.StartsWith))
                faults.Add($"{sample.Title}: the key {(takesKey ? "does not ask" : "asks")} whether to quit");
            else if (takesKey && closes == stays.Any(sample.Title.StartsWith))
                faults.Add($"{sample.Title} {(closes ? "closes" : "stays open")}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        // Leaves out windows that are already closing, so one that is still fading away counts as
        // closed.
        static string Open(Stage stage) =>
            string.Join(' ', stage.FindComponents<BaseWindow>().Where(window => !window.IsClosing).Select(window => window.Object.Name));
    }

    /// <summary>
    /// A tick or a switch on which a double click would count twice, and a button that an impatient player could buy with, or give up, unread.
    /// </summary>
    static IEnumerable<string> CarelessButtons(Stage stage)
    {
        string[] switches = ["check", "check-on", "switch", "switch-on", "sz_kai", "sz_guan"],
            commits = ["支付", "购买", "确认购买", "确认兑换", "认输", "放弃", "确认注销", "同意", "不同意", "拒绝"];
        // The first rule goes by the sprites below the button, the second by its caption with the
        // spaces removed, so a caption spread out with spaces still matches. A button without
        // words cannot break the second rule, and one button may break both.
        foreach (var button in stage.FindComponents<Button>().Where(button => button.Interactable))
        {
            if (!button.Toggles && button.Object.GetComponentsInChildren<Image>().Exists(image => switches.Contains(image.Sprite)))
                yield return $"{button.Object} is turned twice by a double click: set toggles";
            if (!button.Commits && commits.Contains(button.Words?.Plain.Replace(" ", "")))
                yield return $"{button.Object} can be pressed unread: set commits";
        }
    }

    /// <summary>Presses each button that the pointer can reach, and lets go of it elsewhere, which is no click.</summary>
    static IEnumerable<string> SilentButtons(Showcase shown)
    {
        // The casts need a headless host, whose input can be driven and whose played sounds can be
        // read.
        var (stage, world) = (shown.Stage, shown.Stage.Single<FlatWorld>());
        var (input, audio) = ((HeadlessInput)stage.Host.Input, (HeadlessAudio)stage.Host.Audio);
        foreach (var button in stage.FindComponents<Button>())
        {
            // Pressing an earlier button lets the game run on, which may destroy a later one in
            // this list, so each is checked again when its turn comes.
            if (!button.IsAlive() || !button.Interactable || button is BaseButton { clickedAnimation: false })
                continue;
            var middle = button.Transform.Middle();
            // The topmost thing at the button's middle must belong to this button. One that is
            // covered or out of reach gets a different hit or none, and is skipped.
            if (world.HitTest(middle)?.GetComponentInParents<Button>() != button)
                continue;
            // Sounds from before the press must not count for this button.
            audio.Sounds.Clear();
            input.MoveTo(world.ToPixels(middle));
            input.Press();
            shown.Wait(0.1f);
            var isHeard = audio.Sounds.Count > 0;
            // The pointer leaves before the release, so no click follows that could open or close
            // windows and disturb the buttons still to come.
            input.MoveTo(world.ToPixels(new(-5000, -5000)));
            input.Release();
            shown.Wait(0.1f);
            // A button that vanished during the press is not reported.
            if (!isHeard && button.IsAlive())
                yield return button.Object.ToString();
        }
    }

    /// <summary>A picture of words keeps its size when code shows another one in its place.</summary>
    static IEnumerable<string> StretchedWords(Stage stage) =>
        stage
            .FindComponents<Image>()
            .Where(image => image is { Fitting: Fitting.Stretch, Texture: null } && words.Value.Contains(image.Sprite))
            .Where(image =>
                MathF.Abs(image.Transform.Width / image.Transform.Height / (image.NaturalSize.X / image.NaturalSize.Y) - 1) > 0.05f
            )
            .Select(image => $"{image.Object} ({image.Sprite})");

    /// <summary>
    /// Names of the sprites whose entry in the sprite files begins with text|, taken from the
    /// quoted key before it. Lazy, so the files are read once, when a sample first needs them.
    /// </summary>
    static readonly Lazy<HashSet<string>> words = new(() =>
        [
            .. Directory
                .GetFiles(Path.Combine(Game.Assets, "art", "sprites"), "*.json")
                .SelectMany(file => Regex.Matches(File.ReadAllText(file), "\"([^\"]+)\": \"text\\|"))
                .Select(match => match.Groups[1].Value),
        ]
    );

    [Theory]
    [InlineData("ClockView")] // hidden until it is filled
    [InlineData("GameAniView")] // empty between effects
    public void A_table_does_not_pass_for_a_sample_of_its_idle_panel(string key)
    {
        // The table is drawn while the panel itself shows nothing, so hiding the panel must leave
        // the picture nearly the same. This guards against a ShowsItself that always says yes.
        using var game = new Game();
        SampleTable.Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        game.Advance(0.2f);
        Assert.False(ShowsItself(Stage.Current, key));
    }

    [Fact]
    public void Every_window_key_view_and_panel_has_a_sample()
    {
        // Takes template names that end in Window, View or Panel. The lookbehind leaves out those
        // ending in ScrollView.
        var standalone = Directory
            .GetFiles(Path.Combine(Game.Assets, "ui"), "*.xml", SearchOption.AllDirectories)
            .Select(file => Path.GetFileNameWithoutExtension(file))
            .Where(name => Regex.IsMatch(name, "(Window|(?<!Scroll)View|Panel)$"));
        // What remains after removing the sample keys are the names without a sample, and the
        // failure lists them.
        Assert.Empty(WindowKeyTests.WithWindow.Union(standalone).Except(Samples.Select(sample => sample.Key)));
    }

    /// <summary>Whether the picture changes when the sample's subject is hidden, so that a table behind it does not count.</summary>
    static bool ShowsItself(Stage stage, string key)
    {
        var with = Pixels(stage);
        // Looks for a window of that key first, then for a component whose type has that name,
        // inactive ones included.
        var subject =
            App.WindowManager.GetWindowObject(key)
            ?? stage.FindComponents<Component>(inactive: true).Find(part => part.GetType().Name == key)?.Object;
        // A window that is not there cannot show itself. For other keys without an object, the
        // whole stage is taken as the subject.
        if (subject == null && WindowConst.All.Contains(key))
            return false;
        // The array fixes the choice before anything is hidden. A lazy query would run again in
        // the restoring loop and find nothing active; objects that were inactive from the start
        // stay so.
        var subjects = (subject == null ? stage.Roots : [subject]).Where(shown => shown.ActiveSelf).ToArray();
        foreach (var hidden in subjects)
            hidden.SetActive(false);
        // It plays its calls and wins in the 3D world.
        if (key == nameof(GameAniView))
            stage.FindComponents<Engine.World.EffectModel>().ForEach(effect => effect.Object.SetActive(false));
        var without = Pixels(stage);
        foreach (var hidden in subjects)
            hidden.SetActive(true);
        // Compares the two pictures pixel by pixel at the same positions and needs at least
        // FewestPixels differences.
        return with.Zip(without).Count(pair => pair.First != pair.Second) >= FewestPixels;
    }

    /// <summary>
    /// Reads the colours into an array before the image and the bitmap are disposed.
    /// </summary>
    static SKColor[] Pixels(Stage stage)
    {
        using var image = Snapshot.Image(stage, Width, Height);
        using var bitmap = SKBitmap.FromImage(image);
        return bitmap.Pixels;
    }
}
