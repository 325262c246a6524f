/*
 * Runs small scripts through the tool's "drive" command and checks the exit code together with a
 * piece of the error output. Each case is written to script.txt in a temporary folder, which also
 * takes the output of the run and is deleted afterwards. All but one of the cases must fail, each
 * for a different reason.
 */
namespace Lumora.EndToEnd.Tests;

/// <summary>What makes "./tool drive" fail a script. CI relies on its exit code.</summary>
public sealed class ScriptTests : IDisposable
{
    /// <summary>The client logs an error for a result code that it does not know.</summary>
    const string LogsError = """server {"lever":"push","message":{"ResCode":987654}}""";

    /// <summary>It warns when a press has crossed the server's own move.</summary>
    const string LogsWarning = """server {"lever":"push","message":{"ResCode":2418}}""";

    /// <summary>4,321 coins more than a new player has.</summary>
    const string Gift = """server {"lever":"balance","currency":"Coin","amount":34321}""";

    readonly string folder = Directory.CreateTempSubdirectory("lumora-script").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>
    /// Each case gives the script, the exit code and a text that the errors must contain. The
    /// second case logs the same error as the first but announces it with expect-error, so it
    /// passes; the fourth announces one that never comes and fails. An empty text is contained in
    /// anything, so in the passing case only the exit code decides.
    /// </summary>
    [Theory]
    [InlineData($"include login.txt\n{LogsError}\nadvance 1", 1, "987654")]
    [InlineData($"include login.txt\nexpect-error 987654\n{LogsError}\nadvance 1", 0, "")]
    [InlineData($"as ann include login.txt\nas ann {LogsError}\nadvance 1", 1, "Error: ann: ")]
    [InlineData("expect-error never", 1, "no such error was logged")]
    [InlineData("advance 1\nas ann click Nothing", 1, "script.txt(2): as ann click Nothing")]
    [InlineData($"no-warnings\ninclude login.txt\n{LogsWarning}\nadvance 1", 1, "2418")]
    [InlineData("include login.txt\ntap ShopBtn > BagWindow", 1, "the click did nothing to BagWindow")]
    [InlineData("include login.txt\ntap ShopBtn > NewHallScene", 1, "that is so before the click")]
    [InlineData("include login.txt\nwatch-buttons\nnever-shown .\nadvance 2\nall-buttons-pressed", 1, "not pressed: ")]
    [InlineData("include login.txt\nadvance 2\nred-points NoticeBtn", 1, "/NoviceWelfare")]
    [InlineData("include login.txt\nadvance 2\nread\n" + Gift + "\nadvance 1\nkept", 1, "he had not read that 10001 changes by 4321")]
    [InlineData("include login.txt\nnote-end offer QuickStartBtn", 1, "names no end")]
    [InlineData("include script.txt", 1, "it includes itself")]
    [InlineData("# options: --size wide", 1, "--size wants two sides")]
    [InlineData("# options: --line 150", 1, "--line wants a delay and a jitter")]
    public async Task The_exit_code_tells_whether_a_script_passed(string script, int exitCode, string complaint)
    {
        // The name matters to two cases: one script includes itself by it, and one complaint gives
        // it with the number of the failing line, script.txt(2).
        var file = Path.Combine(folder, "script.txt");
        File.WriteAllText(file, script);
        var (code, _, errors) = await ToolProgram.Run("drive", file, "--out", folder);

        // The complaint is checked first, so a script that fails for another reason than the
        // intended one does not count as a success.
        Assert.Contains(complaint, errors);
        Assert.True(code == exitCode, $"Exit code {code}: {errors}");
    }
}
