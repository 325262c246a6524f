/*
 * Damages files between two runs on the same folder and checks the title of the notice in the
 * second run, and whether the stored identity survived it.
 */
using Lumora.Desktop.Host;

namespace Lumora.Client.Tests.Platform;

/// <summary>What the player sees after files were damaged between two runs.</summary>
public sealed class StorageNoticeTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lumora-damage").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Damaging a file alone still allows recovery from its ".good" copy; damaging both loses the
    /// content. The identity depends on the secrets only, so a lost player database leaves it
    /// intact.
    /// </summary>
    [Theory]
    [InlineData("secrets.bin", "登录信息已恢复", true)]
    [InlineData("secrets.bin secrets.bin.good", "登录信息已损坏", false)]
    [InlineData("server/players.db", "存档已恢复", true)]
    [InlineData("server/players.db server/players.db.good", "存档已损坏", true)]
    public void A_damaged_file_is_told_in_the_window(string files, string title, bool keepsIdentity)
    {
        // The first run must have ended before the files are overwritten.
        using (var first = Start())
            first.Stage.Single<ProtectedStore>().Set("host.identity", "me");
        foreach (var file in files.Split(' '))
            File.WriteAllText(Path.Combine(folder, file), "damaged");

        using var game = Start();
        game.ServerNotes.Clear();
        var host = new DesktopHost();
        host.Watch(game.Server);
        host.TellRecovery(game.Server);
        GameStart.Begin(game.Server.BaseAddress.ToString());
        game.Until(() => game.Find("HostQuestion") != null);
        Assert.Equal(title, game.Text("HostQuestion/question"));
        Assert.Equal(keepsIdentity, game.Stage.Single<ProtectedStore>().Get("host.identity") == "me");
    }

    OnlineGame Start() => new(folder, serverData: Path.Combine(folder, "server"));
}
