/*
 * Checks that a signed code patch works in the published game, and that a damaged, wrongly signed
 * or foreign one is refused. The tests build with ./play, make keys and patches with the tool's
 * own program, and Play then lays out a profile with the patch and starts the game on it. What
 * happened is read from the game's log alone. Everything written lies in the temporary home
 * folder, which also stands for the user's application data, and each profile has its own folder
 * and log in it.
 */
using System.Diagnostics;
using System.Reflection.Metadata;
using System.Text;
using Lumora.Engine.World;

namespace Lumora.EndToEnd.Tests;

/// <summary>Code patches in the program that ./play publishes: optimised, compiled ahead, and in a process of its own.</summary>
public sealed class PublishedPatchTests : IDisposable
{
    // Log.Timed is small enough to be inlined, and a debug run has called it many times before the patch comes.
    const string Patch = """
        using Lumora.Client.Framework;

        static class Fix
        {
            [Replaces(typeof(Log), "Timed")]
            static string Timed(string line) => line + " (patched)";
        }
        """;
    /// <summary>
    /// Play stops reading once a log line holds this, so it also marks the last thing a run must
    /// reach.
    /// </summary>
    const string InLobby = "RunScene  --------- Hall";

    static readonly string repository = Path.GetFullPath(Path.Combine(WorldFiles.Root, ".."));
    /// <summary>
    /// The tool's debug output also holds Lumora assemblies, of another build than the published
    /// ones. That makes it the foreign build for one patch and the second folder for the build id
    /// test.
    /// </summary>
    static readonly string toolFolder = Path.Combine(repository, "tools", "Tool", "bin", "Debug", "net10.0");

    readonly string home = Directory.CreateTempSubdirectory("lumora-patch-test").FullName;

    public void Dispose() => Directory.Delete(home, true);

    [Fact]
    public void A_signed_patch_changes_the_running_game_and_any_other_is_refused()
    {
        Publish();
        File.WriteAllText(In("Fix.cs"), Patch);
        // What the tool prints for a key goes unchanged between the braces of settings.json, so it
        // has to be a complete JSON entry.
        var (key, otherKey) = (Tool("patch", "key", In("key")), Tool("patch", "key", In("other key")));
        Tool("patch", "make", In("Fix.cs"), "--key", In("key"), "--out", In("good"));
        // The same source and key as the good patch, so only the build it was made for can be the
        // reason for its refusal.
        Tool("patch", "make", In("Fix.cs"), "--key", In("key"), "--out", In("other build"), "--for", toolFolder);
        var good = File.ReadAllBytes(In("good"));
        var flipped = good.ToArray();
        // ToArray has made a copy, so changing one bit here leaves the good patch intact for the
        // later cases.
        flipped[^100] ^= 1;

        var log = Play("good", good, key);
        // Splits the log at the line that marks the patch as handled; only lines from there on can
        // be expected to show its effect. If the marker is missing, this list is empty and the
        // Contains below fails.
        var after = log.SkipWhile(line => !line.Contains("文件处理完")).ToList();
        Assert.True(log.Length - after.Count > 40, "the callers were hot before the patch came");
        Assert.Contains(after, line => line.Contains(InLobby) && line.EndsWith("(patched)", StringComparison.Ordinal));
        // The patch puts "(patched)" in place of the usual ending, so one line with a time would
        // come from a caller that still runs the old method, for instance an inlined copy.
        Assert.DoesNotContain(after, line => line.Contains(" time:1"));

        // Each case differs from the good run in one thing: a changed bit, another public key in
        // the settings, or another build. The last column is the part of the log line that names
        // this reason.
        foreach (
            var (profile, file, publicKey, reason) in new[]
            {
                ("flipped", flipped, key, "signature"),
                ("other-key", good, otherKey, "signature"),
                ("other-build", File.ReadAllBytes(In("other build")), key, "for the build"),
            }
        )
        {
            log = Play(profile, file, publicKey);
            Assert.Contains(log, line => line.Contains("UpdateManager 失败") && line.Contains(reason));
            Assert.DoesNotContain(log, line => line.Contains("(patched)"));
        }
    }

    [Fact]
    public async Task A_patch_that_no_game_would_take_is_not_made()
    {
        // The patch now names a method that Log does not have, while the rest of it stays valid.
        File.WriteAllText(In("Fix.cs"), Patch.Replace("\"Timed\"", "\"Timid\""));
        Tool("patch", "key", In("key"));
        // Not through Tool, which asserts an exit code of 0; here the code has to be 1 and no file
        // may be left.
        var made = await ToolProgram.Run("patch", "make", In("Fix.cs"), "--key", In("key"), "--out", In("patch"), "--for", toolFolder);
        Assert.Equal((1, false), (made.ExitCode, File.Exists(In("patch"))));
        Assert.Contains("there is no Log.Timid that Timed can replace", made.Errors);
    }

    /// <summary>What the compiler has seen is in its debug information, and the build id is a digest of that.</summary>
    [Fact]
    public void The_build_id_does_not_depend_on_the_folder_or_the_computer()
    {
        Publish();
        // Three assemblies in two folders make six debug files, all held to the same rules.
        foreach (var folder in new[] { Path.Combine(repository, "src", "Desktop", "bin", "play"), toolFolder })
        foreach (var assembly in new[] { "Client", "Engine", "Protocol" })
        {
            using var file = MetadataReaderProvider.FromPortablePdbStream(File.OpenRead(Path.Combine(folder, $"Lumora.{assembly}.pdb")));
            var seen = file.GetMetadataReader();
            // Source paths must start at the neutral root /_/ and not at the folder of the
            // checkout, or the digest would change with the place of the build.
            Assert.All(
                seen.Documents.Select(document => seen.GetString(seen.GetDocument(document).Name)),
                name => Assert.Matches($"^/_/(src|obj)/{assembly}/", name)
            );
            // One of these blobs lists the compiler's options as names and values separated by
            // zero bytes, so the surrounding \0 make the search match a whole name with its whole
            // value.
            var settings = seen.CustomDebugInformation.Select(seen.GetCustomDebugInformation).Select(i => seen.GetBlobBytes(i.Value));
            Assert.Contains(settings, value => Encoding.UTF8.GetString(value).Contains("\0platform\0AnyCpu\0"));
        }
    }

    /// <summary>Has ./play build: it does so before it reads its options.</summary>
    static void Publish() => Assert.Contains("no option", Run(Path.Combine(repository, "play"), "--only-build").Errors);

    /// <summary>
    /// Gives what follows the five characters of the prefix in the first line that has it; a text
    /// without such a line makes First throw.
    /// </summary>
    string DateOfText(string name) =>
        File.ReadLines(Path.Combine(repository, "assets/config/legal", name + ".txt")).First(line => line.StartsWith("更新日期："))[5..];

    string In(string name) => Path.Combine(home, name);

    /// <summary>Starts a returning player's game, whose server offers the patch; returns the log once the lobby is there.</summary>
    string[] Play(string profile, byte[] patch, string keySetting)
    {
        // The same path the game comes to from XDG_DATA_HOME and --profile, so it finds the files
        // written here as its own.
        var folder = Path.Combine(home, "Lumora", profile);
        Directory.CreateDirectory(Path.Combine(folder, "server", "patches"));
        File.WriteAllBytes(Path.Combine(folder, "server", "patches", "1"), patch);
        File.WriteAllText(Path.Combine(folder, "settings.json"), $"{{ {keySetting} }}");
        // The dates are read from the texts themselves, so the player's consent stays current when
        // a text gets a new date.
        var agreed = string.Join(' ', new[] { "yhxy", "ystk" }.Select(DateOfText));
        File.WriteAllText(
            Path.Combine(folder, "preferences.json"),
            $$"""{ "GameLegalOnBool": "True", "GameLegalDate": "{{agreed}}", "DozLogin": "True" }"""
        );
        var start = new ProcessStartInfo(Path.Combine(repository, "play"), ["--profile", profile, "--debug", "--size", "640x360"]);
        start.Environment["XDG_DATA_HOME"] = home;
        // In a build without precompiled code, methods are optimised again after their second call, without the usual delay.
        start.Environment["DOTNET_TC_CallCountThreshold"] = "2";
        start.Environment["DOTNET_TC_CallCountingDelayMs"] = "0";
        using var game = Process.Start(start)!;
        try
        {
            var file = Path.Combine(folder, "log.txt");
            // Has no condition of its own: it ends by returning the log, or by the assertion when
            // the game has ended or the time is up.
            for (var patience = Stopwatch.StartNew(); ; )
            {
                // Serves as the pause between two looks. It comes before the reading, so that
                // lines written just before the game ended are still seen.
                var ended = game.WaitForExit(100);
                string[] log = File.Exists(file) ? File.ReadAllLines(file) : [];
                if (log.Any(line => line.Contains(InLobby)))
                    return log;
                Assert.False(ended || patience.Elapsed > Patience.End, $"{profile}: no lobby\n{string.Join('\n', log.TakeLast(30))}");
            }
        }
        finally
        {
            game.Kill();
            // Waits until the process is really gone, since Dispose deletes the folder it writes
            // to.
            game.WaitForExit();
        }
    }

    static string Tool(params string[] arguments)
    {
        // The tool is a DLL, so it is started with the host program that runs this test process.
        var (code, output, errors) = Run(Environment.ProcessPath!, [Path.Combine(toolFolder, "Lumora.Tool.dll"), .. arguments]);
        Assert.True(code == 0, errors);
        return output;
    }

    static (int Code, string Output, string Errors) Run(string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        // A build node that stays behind would keep the pipes open.
        start.Environment["MSBUILDDISABLENODEREUSE"] = "1";
        using var process = Process.Start(start)!;
        // Both streams are read at the same time. If one were left until the other had ended, the
        // program could block on a full pipe and never finish.
        var errors = process.StandardError.ReadToEndAsync();
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return (process.ExitCode, output, errors.Result);
    }
}
