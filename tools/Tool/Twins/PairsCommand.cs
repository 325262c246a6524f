using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.RegularExpressions;
using Lumora.Tool.Scripts;

namespace Lumora.Tool.Twins;

/// <summary>
/// Plays the scripts of ./tool twins again and again. Each time the player also presses something that he can press at that moment, and
/// closes what it opens. Then the game must look as if he had not.
/// </summary>
static class PairsCommand
{
    const int Moments = 3;

    /// <summary>What is meant to change the game, or what the scripts press themselves.</summary>
    const string Changes =
        "QuickStart|multyStart|btnYes|btnNo|buyBtn|BtnGet|Carnival|Legal|Consent|controlLayer|LevelBtn|winBack|winRetry|winNext|[Rr]eplay"
        + "|[Cc]hangeDesk|btnLeave|leaveBtn|quitBtn|ZiMo|HuBtn|PassBtn|PengBtn|GangBtn|MingPai|Grp|suits|ChangeCard|readyBtn|startBtn|AutoCheck"
        + "|TaskBtn|CoinVideo|[Cc]loseBtn|CloseBg|backBtn|cancelBtn|MaskBg|sureBtn|payBtn|claimBtn|rows\\[|detailPanels|shop-card|TabGroup|Purse"
        + "|Room#|/Tab/|MoreBtn|progress|playBtn|wardBtn|blessBuyIcon|letInBtn|LoginBtns|ShopWindow/Object/tools"
        + "|CreateBtn|GotoTopUp|HostQuestion|FreeGoldCard|chooseDay|friendRoomWindow/canvasGroup/Object/Row/BaseButton";

    static string Folder => Path.GetFullPath(Path.Combine(Game.Assets, "..", "out", "pairs"));

    public static int Run(Options options)
    {
        var (word, moments) = (options.TakeWord(), (int)options.Number("moments", Moments));
        var jobs = (int)options.Number("jobs", Environment.ProcessorCount);
        options.End();
        return word != null ? PlayScript(ScriptRun.Locate(word, TwinsCommand.Scripts), moments) : PlayAll(jobs, moments);
    }

    /// <summary>Plays each script in a process of its own.</summary>
    static int PlayAll(int jobs, int moments)
    {
        var (watch, failed) = (Stopwatch.StartNew(), 0);
        var scripts = Directory.GetFiles(TwinsCommand.Scripts, "*.txt").Select(file => Path.GetFileNameWithoutExtension(file));
        Parallel.ForEach(
            Partitioner.Create(scripts, EnumerablePartitionerOptions.NoBuffering),
            new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, jobs) },
            script =>
            {
                var (passed, output, faults) = ToolProcess.Run("pairs", script, "--moments", $"{moments}");
                lock (Folder)
                {
                    failed += passed ? 0 : 1;
                    Console.Write(output + faults);
                }
            }
        );
        Console.WriteLine($"{failed} scripts with differences, {watch.Elapsed.TotalSeconds:0} s");
        return failed == 0 ? 0 : 1;
    }

    static int PlayScript(string script, int moments)
    {
        var name = Path.GetFileNameWithoutExtension(script);
        var plain = TwinGame.Play(script);
        if (plain.Stopped != null || plain.Compared.Count == 0)
            throw new ArgumentException($"{name} cannot be played: {plain.Stopped ?? "it has no \"compare\""}");
        var (games, differ) = (0, 0);
        foreach (var (press, at) in Presses(plain, moments))
        {
            games++;
            var found = plain
                .DifferencesTo(TwinGame.Play(script, ExtraPress.Named(press, plain, at), at))
                .Where(each => !IsMeant(press, each.Key))
                .ToDictionary();
            if (found.Count > 0)
                Tell(script, press, at, found, Path.Combine(Directory.CreateDirectory(Folder).FullName, $"{name}-{++differ}.txt"));
        }
        Console.WriteLine($"{name}: {games} games, {differ} differ");
        return differ == 0 ? 0 : 1;
    }

    /// <summary>
    /// The hint that time runs out comes later for who has spent some on what he did. Buttons that have made way for the chat stay aside.
    /// </summary>
    static bool IsMeant(string press, string difference) =>
        difference.Contains("clockTips") || press.EndsWith("/chatBtn") && difference.Contains("ActionSelectView/btnsGroup/");

    /// <summary>Each thing that can be pressed, at some of the moments at which it can.</summary>
    static IEnumerable<(string Press, float At)> Presses(TwinGame plain, int moments)
    {
        var (last, turn) = (plain.Compared[^1].At - ExtraPress.Rest, 0);
        var offers = plain.Offers.Where(each => each.At < last).ToList();
        foreach (var path in offers.SelectMany(each => each.Pressable).Distinct().Order(StringComparer.Ordinal))
        {
            if (Regex.IsMatch(path, Changes))
                continue;
            var times = offers.Where(each => each.Pressable.Contains(path)).Select(each => each.At).ToList();
            for (var (i, count) = (0, Math.Min(moments, times.Count)); i < count; i++)
                yield return ($"{ExtraPress.Ways[turn++ % ExtraPress.Ways.Length]}:{path}", times[i * times.Count / count]);
        }
    }

    /// <summary>Leaves a script that shows the difference.</summary>
    static void Tell(string script, string press, float at, Dictionary<string, string> found, string file)
    {
        var disturb = FormattableString.Invariant($"disturb {press} {at:0.00}");
        File.WriteAllText(file, Regex.Replace(File.ReadAllText(script), "^disturb .*", disturb, RegexOptions.Multiline));
        Console.WriteLine($"{disturb}: {found.Count} differences");
        foreach (var line in TwinsCommand.Lines(found))
            Console.WriteLine(line);
        Console.WriteLine($"  Again: ./tool twins {Path.GetRelativePath(Environment.CurrentDirectory, file)} --pictures");
    }
}
