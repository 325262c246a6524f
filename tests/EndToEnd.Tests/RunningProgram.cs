using System.Collections.Concurrent;
using System.Diagnostics;

namespace Lumora.EndToEnd.Tests;

/// <summary>The game as a process of its own, clicked with the display's real pointer and watched through <see cref="StartupHook"/>.</summary>
sealed class RunningProgram : IDisposable
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(60);

    readonly Process process;
    readonly BlockingCollection<string> lines = [];
    readonly ConcurrentQueue<string> errors = [];
    string window = "";

    /// <param name="home">Stands for the user's folder of application data.</param>
    public RunningProgram(string home, params string[] args)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Lumora.Desktop.dll");
        process = Process.Start(
            new ProcessStartInfo(
                Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet",
                [program, "--size", "640x360", .. args]
            )
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
                Environment = { ["XDG_DATA_HOME"] = home, ["DOTNET_STARTUP_HOOKS"] = typeof(StartupHook).Assembly.Location },
            }
        )!;
        process.OutputDataReceived += (_, line) => lines.Add(line.Data ?? "");
        process.ErrorDataReceived += (_, line) => errors.Enqueue(line.Data ?? "");
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
    }

    /// <summary>Waits for the end of the program and gives its exit code and error lines.</summary>
    public (int Code, string[] Errors) End()
    {
        Assert.True(process.WaitForExit(patience), "the program runs on");
        process.WaitForExit();
        return (process.ExitCode, [.. errors.Where(line => line != "")]);
    }

    /// <summary>The rest of the next printed line with this prefix.</summary>
    public string Printed(string start)
    {
        while (lines.TryTake(out var line, patience))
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
    public string Await(string question, int seconds = 60, Action? meanwhile = null)
    {
        for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalSeconds < seconds; Thread.Sleep(100))
        {
            if (Ask(question) is { Length: > 0 } answer)
                return answer;
            meanwhile?.Invoke();
        }
        throw new TimeoutException($"No answer to \"{question}\" within {seconds} s. The screen says: {Ask("texts")}");
    }

    /// <summary>Clicks the object once it stands still; a pop-up that lies over it is closed.</summary>
    public void Click(string name) => ClickAt(PlaceOf(name));

    /// <summary>Clicks the button that ends the program, which then gives no more answers.</summary>
    public void ClickToEnd(string name) => PressAt(PlaceOf(name));

    string PlaceOf(string name)
    {
        string place;
        do
        {
            place = Await($"where {name}", meanwhile: () => ClosePopUpOver(name));
            Thread.Sleep(300);
        } while (place != Ask($"where {name}"));
        return place;
    }

    /// <summary>Clicks a button again and again until it has gone, for one that works only when the other player is ready.</summary>
    public void ClickAway(string name)
    {
        Await($"has {name}");
        for (var clicks = 0; Ask($"has {name}") != ""; Thread.Sleep(1000))
        {
            Assert.True(clicks++ < 30, $"{name} stays. The screen says: {Ask("texts")}");
            if (Ask($"where {name}") is { Length: > 0 } place)
                ClickAt(place);
            else
                ClosePopUpOver(name);
        }
    }

    /// <summary>
    /// Clicks a switch until one of the wanted objects is there, for a switch that is refused while the round begins. What lies over it
    /// stays: it may be what is wanted.
    /// </summary>
    public void ClickFor(string name, params string[] wanted)
    {
        for (var clicks = 0; !IsThere(); clicks++)
        {
            Assert.True(clicks < 10, $"{string.Join(", ", wanted)} does not come. The screen says: {Ask("texts")}");
            var place = Ask($"where {name}");
            Thread.Sleep(300); // a scene that has just begun may still be laid out
            if (place != "" && place == Ask($"where {name}"))
                ClickAt(place);
            for (var wait = 0; wait < 50 && !IsThere(); wait++)
                Thread.Sleep(100);
        }

        bool IsThere() => wanted.Any(one => Ask($"has {one}") != "");
    }

    /// <summary>Waits until the program has ended to start again. The next run answers in its place, and ends with this object.</summary>
    public void AwaitRestart() => Assert.True(process.WaitForExit(patience), "the program runs on");

    /// <summary>Ends it as a log-out does.</summary>
    public void Terminate()
    {
        using var kill = Process.Start("kill", ["-TERM", $"{process.Id}"]);
        kill.WaitForExit();
    }

    /// <summary>Kills it, as a crash would.</summary>
    public void Dispose()
    {
        process.Kill();
        process.StandardInput.Close();
        process.WaitForExit();
    }

    void ClosePopUpOver(string name)
    {
        if (Ask($"has {name}") != "" && Ask("where closeBtn") is { Length: > 0 } place)
            ClickAt(place);
    }

    // A virtual display has no window manager that would give a clicked window the focus.
    void PressAt(string place) =>
        Xdotool($"windowfocus {window} mousemove --window {window} {place} sleep 0.1 mousedown 1 sleep 0.1 mouseup 1");

    void ClickAt(string place)
    {
        PressAt(place);
        // Each answer takes a frame: after these the click has been handled.
        Ask("seat");
        Ask("seat");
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
