/*
 * Each case writes one unsuitable file into a temporary folder, hands it to the tool's "bundles"
 * command and expects a failing exit code together with the reason in the error output.
 */
namespace Lumora.EndToEnd.Tests;

/// <summary>"./tool bundles" packs only what the players' games will use.</summary>
public sealed class BundlesCommandTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lumora-bundle-files").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("hall_res", "JoinRoomWindow.xml", "<Object/>", "Pack it into club/hall/clubhall.")]
    [InlineData("hall_res", "lobby-sky.svg", "<svg>", "not closed: svg")]
    [InlineData(
        "club/hall/clubhall",
        "JoinRoomWindow.xml",
        """<Object class="JoinRoomWindow"/>""",
        "nothing fills JoinRoomWindow.topLabels"
    )]
    [InlineData("audio", "GameBgm.ogg", "ID3", "GameBgm.ogg is no Ogg file.")]
    public async Task A_file_that_no_game_would_use_is_refused(string bundle, string name, string content, string reason)
    {
        var file = Path.Combine(folder, name);
        File.WriteAllText(file, content);
        var (exitCode, _, errors) = await ToolProgram.Run("bundles", bundle, file);
        // Should the tool accept the file after all, the bundle is packed again without it. This
        // comes before the assertions, because a failing one leaves the method at once.
        if (exitCode == 0)
            await ToolProgram.Run("bundles", bundle); // or every later test would meet it
        Assert.NotEqual(0, exitCode);
        Assert.Contains(reason, errors);
    }
}
