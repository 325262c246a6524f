/*
 * Sends picture commands straight to a DesktopHost and looks at the files that come of them. The
 * host shares its folders with the running game, so results are sought in the game's data and
 * pictures folders, while a temporary folder holds what must count as foreign. The dialog test
 * puts a script of its own on the PATH and waits in real time for it.
 */
using System.Diagnostics;
using Lumora.Desktop.Host;

namespace Lumora.Client.Tests.Platform;

/// <summary>Pictures that the desktop's host takes from the game and from the player.</summary>
public sealed class HostPictureTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lumora-pictures").FullName;
    readonly OnlineGame game = new();
    readonly DesktopHost host = new();

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Only_the_games_own_picture_is_moved_to_the_players_pictures()
    {
        // One path lies in the game's data folder, the other outside it. Each file contains its
        // own path, so the picture can be recognised after it has been given a new name.
        string own = Path.Combine(game.Host.DataFolder, "shot"),
            foreign = Path.Combine(folder, "foreign");
        foreach (var file in new[] { own, foreign })
        {
            File.WriteAllText(file, file);
            Command(AndroidType.ShareWeixin, new JsonObject { ["shareType"] = 2, ["imagePath"] = file });
        }
        // The game's file is moved and not copied, so it is gone from its old place. The foreign
        // one is left where it was.
        Assert.Equal((false, true), (File.Exists(own), File.Exists(foreign)));
        Assert.Equal(own, File.ReadAllText(Assert.Single(Directory.GetFiles(game.Host.PicturesFolder, "share_*.jpg"))));
    }

    [Fact]
    public void A_file_dialog_may_write_more_warnings_than_a_pipe_holds()
    {
        if (!OperatingSystem.IsLinux())
            return; // elsewhere the dialog is no program that a script could stand for
        var picture = Directory.GetFiles(Path.Combine(Game.Assets, "server", "pictures"), "*.png")[0];
        var dialog = Path.Combine(folder, "zenity");
        // The script writes 200,000 bytes of warnings before the path. A Linux pipe usually holds
        // 65,536, so a host that did not empty the error stream would leave the script stuck, and
        // the path would never arrive.
        File.WriteAllText($"{dialog}.sh", $"#!/bin/sh\nhead -c 200000 /dev/zero >&2\necho '{picture}'\n");
        // A program that another test starts meanwhile could hold a file written here open, and Linux runs no file that is being written.
        using (var copy = Process.Start("install", [$"{dialog}.sh", dialog]))
            copy.WaitForExit();
        var path = Environment.GetEnvironmentVariable("PATH");
        // Putting the folder first makes the name zenity lead to the script. The variable belongs
        // to the whole test process, so the finally block has to put it back.
        Environment.SetEnvironmentVariable("PATH", $"{folder}:{path}");
        try
        {
            Command(AndroidType.SelectImage, null);
            var avatar = Path.Combine(game.Host.DataFolder, "avatar.png");
            // Waits at least 30 seconds, 3000 rounds of 10 ms, before giving up. The sleep gives
            // the other program real time, and Advance lets the game move on meanwhile.
            for (var patience = 3000; patience > 0 && !File.Exists(avatar); patience--)
            {
                Thread.Sleep(10);
                game.Advance(0.01f);
            }
            Assert.Equal(File.ReadAllBytes(picture), File.ReadAllBytes(avatar));
        }
        finally
        {
            Environment.SetEnvironmentVariable("PATH", path);
        }
    }

    void Command(string type, JsonNode? param) => host.Command(new JsonObject { ["type"] = type, ["param"] = param }.ToJsonString());
}
