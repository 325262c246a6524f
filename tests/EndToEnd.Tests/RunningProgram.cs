using System.Collections.Concurrent;
using System.Diagnostics;

namespace Lumora.EndToEnd.Tests;

/// <summary>The game as a process of its own, clicked with the display's real pointer and watched through <see cref="StartupHook"/>.</summary>
sealed class RunningProgram : IDisposable
{
    /// <summary>The program prints this before a command for xdotool that it cannot run itself.</summary>
    public const string PointerMark = "pointer:";

    /// <summary>After which a click that has changed nothing is repeated.</summary>
    static readonly TimeSpan answerTime = TimeSpan.FromSeconds(3);

    readonly Process process;
    readonly BlockingCollection<string> lines = [];
    readonly ConcurrentQueue<string> errors = [];
    string window = "";

    /// <param name="home">Stands for the user's folder of application data.</param>
    public RunningProgram(string home, params string[] args)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Lumora.Desktop.dll");
        // ./tool windows has the program for Windows play the guest.
        var guest = Path.GetFileName(home) == "guest" ? Environment.GetEnvironmentVariable("GUEST_PROGRAM") : null;
        process = Process.Start(
            new ProcessStartInfo(
                guest ?? Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet",
                [program, "--size", "640x360", .. args]
            )
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
                Environment =
                {
                    ["XDG_DATA_HOME"] = home,
                    ["DOTNET_STARTUP_HOOKS"] = typeof(StartupHook).Assembly.Location,
                    ["http_proxy"] = "http://127.0.0.1:9", // nothing is there, and friends need none
                },
            }
        )!;
        process.OutputDataReceived += (_, line) =>
        {
            if (line.Data?.StartsWith(PointerMark, StringComparison.Ordinal) == true)
                Xdotool(line.Data[PointerMark.Length..]);
            else
                lines.Add(line.Data ?? "");
        };
        process.ErrorDataReceived += (_, line) => errors.Enqueue(line.Data ?? "");
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
    }

    /// <summary>Waits for the end of the program and gives its exit code and error lines.</summary>
    public (int Code, string[] Errors) End()
    {
        Assert.True(process.WaitForExit(Patience.End), "the program runs on");
        process.WaitForExit();
        return (process.ExitCode, [.. errors.Where(line => line != "")]);
    }

    /// <summary>The rest of the next printed line with this prefix.</summary>
    public string Printed(string start)
    {
        while (lines.TryTake(out var line, Patience.End))
            if (line.StartsWith(start, StringComparison.Ordinal))
                return line[start.Length..];
        throw new TimeoutException($"The program has not printed \"{start}\". {string.Join('\n', errors)}");
    }

    /// <summary>Waits for the window and moves it, so that two do not cover each other.</summary>
    public void PlaceAt(int x)
    {
        Ask("has Group");
        window = Xdotool($"search --sync --onlyvisible --pid {process.Id}").Split('\n')[0];
        Xdotool($"windowmove {window} {x} 0");
    }

    public string Ask(string question)
    {
        process.StandardInput.WriteLine(question);
        return Printed(StartupHook.AnswerMark);
    }

    /// <summary>Asks until there is an answer.</summary>
    public string Await(string question) =>
        Try(() => Ask(question)) ?? throw new TimeoutException($"No answer to \"{question}\". The screen says: {Ask("texts")}");

    /// <summary>Clicks the object once a click reaches it; a pop-up that lies over it is closed.</summary>
    public void Click(string name) => Await($"{PointerClick.UnderPopUps} {window} {name}");

    /// <summary>Clicks a button again and again until it has gone, for one that works only when the other player is ready.</summary>
    public void ClickAway(string name)
    {
        Await($"has {name}");
        ClickUntil(name, PointerClick.UnderPopUps, () => Ask($"has {name}") == "");
    }

    /// <summary>Clicks what opens the wanted object until that is there: a pop-up may come between a click and its answer.</summary>
    public void ClickOpen(string name, string wanted) => ClickUntil(name, PointerClick.UnderPopUps, () => Ask($"has {wanted}") != "");

    /// <summary>
    /// Clicks a switch until one of the wanted objects is there, for a switch that is refused while the round begins. What lies over it
    /// stays: it may be what is wanted.
    /// </summary>
    public void ClickFor(string name, params string[] wanted) =>
        ClickUntil(name, PointerClick.Alone, () => wanted.Any(one => Ask($"has {one}") != ""));

    void ClickUntil(string name, string way, Func<bool> reached)
    {
        var done = Try(() =>
        {
            if (!reached())
                Ask($"{way} {window} {name}");
            for (var watch = Stopwatch.StartNew(); !reached(); Thread.Sleep(100))
                if (watch.Elapsed > answerTime)
                    return "";
            return "yes";
        });
        Assert.True(done != null, $"Clicks on {name} do not help. The screen says: {Ask("texts")}");
    }

    /// <summary>Repeats the question until there is an answer; null when none comes.</summary>
    static string? Try(Func<string> ask)
    {
        for (var watch = Stopwatch.StartNew(); watch.Elapsed < Patience.End; Thread.Sleep(50))
            if (ask() is { Length: > 0 } answer)
                return answer;
        return null;
    }

    /// <summary>Waits until the program has ended to start again. The next run answers in its place, and ends with this object.</summary>
    public void AwaitRestart() => Assert.True(process.WaitForExit(Patience.End), "the program runs on");

    /// <summary>Ends it as a log-out does.</summary>
    public void Terminate() => Signal("TERM");

    /// <summary>The system runs none of it until <see cref="Thaw"/>.</summary>
    public void Freeze() => Signal("STOP");

    public void Thaw() => Signal("CONT");

    void Signal(string name)
    {
        // A bare system has no other "kill" than the shell's.
        using var kill = Process.Start("sh", ["-c", $"kill -{name} {process.Id}"]);
        kill.WaitForExit();
    }

    /// <summary>Kills it, as a crash would.</summary>
    public void Dispose()
    {
        process.Kill();
        process.StandardInput.Close();
        process.WaitForExit();
    }

    static string Xdotool(string command)
    {
        using var tool = Process.Start(new ProcessStartInfo("xdotool", command) { RedirectStandardOutput = true })!;
        var output = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        Assert.True(tool.ExitCode == 0, $"xdotool {command} failed");
        return output;
    }
}
