using System.Text.RegularExpressions;
using Lumora.Client.Framework;
using Lumora.Client.Platform;
using Lumora.Engine;
using Lumora.Engine.Testing;
using Lumora.Tool.Monkey;

namespace Lumora.Tool.Twins;

/// <summary>
/// The player also presses something that the script does not ask for, and closes what it opens. In scripts it is called by the way in
/// which he does so and by what he presses: late:NewHallView/SettingBtn.
/// </summary>
sealed class ExtraPress(string way, string path)
{
    const string Escape = "escape",
        Outside = "outside",
        Late = "late",
        Twice = "twice";

    /// <summary>How he closes what he has opened: by its cross, only after some seconds, by Escape, by a click beside it. Or he double-clicks.</summary>
    public static readonly string[] Ways = ["cross", Late, Escape, Twice, Outside];

    /// <summary>Seconds after which no trace of it may be left.</summary>
    public const float Rest = 6;

    const float Reads = .7f,
        ReadsLong = 4,
        PerWindow = 1;
    const int MostWindows = 8;

    /// <summary>Seconds within which he is done.</summary>
    const float Longest = ReadsLong + MostWindows * PerWindow;

    static readonly string[] waysOut = ["close", "back", "cancel", "no$", "MaskBg"];

    /// <summary>The windows that come meanwhile, whatever he presses then. He leaves them open.</summary>
    IReadOnlySet<string> expected = new HashSet<string>();

    /// <summary>Null when the name is that of another disturbance.</summary>
    public static Disturbance? Named(string name, TwinGame? plain = null, float at = 0)
    {
        var parts = name.Split(':', 2);
        if (parts.Length < 2 || !Ways.Contains(parts[0]))
            return null;
        var press = new ExtraPress(parts[0], parts[1]);
        if (plain != null)
            press.expected = plain
                .Arrivals.Where(each => each.At > at && each.At < at + Longest && (each.Cause <= at || each.Cause == each.At))
                .Select(each => each.Window)
                .ToHashSet();
        return new(name, 0, Rest, true, game => game.AsCurrent(() => press.Do(new(game), game)));
    }

    HashSet<string> Opened(HashSet<string> before) => [.. Open.Where(name => !before.Contains(name) && !expected.Contains(name))];

    static IEnumerable<string> Open =>
        Sight
            .Windows.Where(window => !window.IsClosing && !window.Object.Name.Contains("Toast"))
            .Select(window => window.Object.Name)
            .Concat(Stage.Current.FindComponents<HostQuestion>().Select(question => question.Object.Name));

    void Do(Driver driver, BoxedGame game)
    {
        var before = Open.ToHashSet();
        if (Pressable.All(driver).FindLast(each => each.Path == path) is not { } target || !Try(driver, $"click {target.Address}"))
        {
            game.Stage.Log.Error($"{path} cannot be pressed");
            return;
        }
        if (way == Twice)
        {
            game.Input.Press();
            game.Input.Release();
        }
        Try(driver, $"advance {(way == Late ? ReadsLong : Reads)}");
        for (var tries = 0; tries < MostWindows && Opened(before).LastOrDefault() is { } mine; tries++)
        {
            // What has no such way out is closed by its button.
            if (!IsCovered(mine))
                Close(driver, mine, tries < 3 ? way : "");
            Try(driver, $"advance {PerWindow}");
        }
        // What lies unseen below the result he would close when he is back at the table.
        foreach (var window in Opened(before).Where(IsCovered))
            App.WindowManager.Close(window);
        if (Opened(before) is { Count: > 0 } left)
            game.Stage.Log.Error($"These windows cannot be closed: {string.Join(", ", left)}");
    }

    /// <summary>Whether something has come over it that he reads first, such as the result of the round.</summary>
    bool IsCovered(string window) => Open.SkipWhile(other => other != window).Any(expected.Contains);

    static void Close(Driver driver, string window, string way)
    {
        // The cashier and the program's own questions lie above all windows.
        if (App.MainController.BackKeyHandler is { } back)
            back();
        else if (Stage.Current.FindComponents<HostQuestion>() is [.., var question])
            question.Dismiss();
        else if (way == Escape || WayOut(driver, window, way) is not { } button || !Try(driver, $"click {button.Address}"))
            App.WindowManager.CloseTop();
    }

    static Pressable? WayOut(Driver driver, string window, string way)
    {
        var inside = Regex.Replace(window, @"\d+", "#") + "/";
        var offered = Pressable.All(driver).FindAll(each => each.Path.StartsWith(inside, StringComparison.Ordinal));
        var names = way == Outside ? waysOut.Reverse() : waysOut;
        return offered.Find(each => each.Caption is "收下" or "知道了")
            ?? names
                .Select(name => offered.Find(each => Regex.IsMatch(each.Path.Split('/')[^1], name, RegexOptions.IgnoreCase)))
                .FirstOrDefault(each => each != null);
    }

    static bool Try(Driver driver, string step)
    {
        try
        {
            driver.Run(step);
            return true;
        }
        catch (DriveException)
        {
            return false;
        }
    }
}
