/*
 * Tests the settings window: its switches and whether they last, the music, and the buttons, links
 * and version text that depend on where the client runs. Open shows the window and waits 0.3
 * seconds before anything is read or clicked. A switch is judged by its picture, not by the stored
 * value, so the tests see what the player sees.
 */
namespace Lumora.Client.Tests.Lobby;

public sealed class SettingWindowTests
{
    /// <summary>
    /// Together with OffAtFirst this is the state for an empty data folder. A switch whose default
    /// changes has to move to the other list.
    /// </summary>
    static readonly string[] OnAtFirst = ["musicTs0", "musicTs1", "gameTs1", "gameTs2", "HandOnTs", "yakuAniBtnObj"];
    static readonly string[] OffAtFirst = ["langTs0", "gameTs0"];

    static void Open(Game game)
    {
        App.WindowManager.Open(WindowConst.SettingWindow);
        game.Advance(0.3f);
    }

    static bool IsOn(Game game, string name) => game.Get<Image>($"SettingWindow/{name}/img").Sprite == "sz_kai";

    [Fact]
    public void Each_switch_is_kept_as_it_is_tapped()
    {
        // Both games use this folder, one after the other. The first is disposed before the second
        // starts, so the second can know the switches only from what was kept there. One tap each
        // turns both lists round.
        var data = Directory.CreateTempSubdirectory("settings").FullName;
        using (var game = new Game(data))
        {
            Open(game);
            Assert.All(OnAtFirst, name => Assert.True(IsOn(game, name), name));
            Assert.All(OffAtFirst, name => Assert.False(IsOn(game, name), name));
            foreach (var name in OnAtFirst.Concat(OffAtFirst))
                game.Click($"SettingWindow/{name}");
        }
        using (var game = new Game(data))
        {
            Open(game);
            Assert.All(OnAtFirst, name => Assert.False(IsOn(game, name), name));
            Assert.All(OffAtFirst, name => Assert.True(IsOn(game, name), name));
        }
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void Music_stops_and_resumes_with_its_switch()
    {
        using var game = new Game();
        App.AudioManager.PlayMusic(AudioPath.HallBgm);
        Open(game);
        game.Click("SettingWindow/musicTs0");
        Assert.Equal("", game.Host.Audio.Music);
        game.Click("SettingWindow/musicTs0");
        Assert.Contains("HallBgm", game.Host.Audio.Music);
    }

    [Fact]
    public void Away_from_the_hall_only_the_rules_stand_in_the_row()
    {
        using var game = new Game();
        Open(game);
        Assert.Null(game.Find("SettingWindow/quitBtn"));
        Assert.Null(game.Find("SettingWindow/quitGameBtn"));
        // With the two quit buttons gone, the rules button stands in the middle of the row, at 0.
        Assert.Equal(0, game.Get("SettingWindow/ruleBtn").Transform.LocalPosition.X);
        game.Click("SettingWindow/closeBtn");
        game.Advance(0.5f);
        Assert.Null(game.Find("SettingWindow"));
    }

    /// <summary>
    /// With a local address for the pages the link is absent, and a server address without a path
    /// adds nothing to the version. The path s3 is appended as "(s3)". Both addresses are set
    /// before the window opens.
    /// </summary>
    [Theory]
    [InlineData("https://127.0.0.1", "wss://127.0.0.1:9101/", false, "3.3.5_official")]
    [InlineData("https://pages.test", "wss://play.test/s3", true, "3.3.5_official(s3)")]
    public void Links_and_the_server_show_only_where_there_is_a_page_and_a_name(string pages, string server, bool links, string version)
    {
        using var game = new Game();
        game.Stage.Single<ClientSettings>().WebContentHost = pages;
        App.Socket.InitServer(server);
        Open(game);
        Assert.Equal(links, game.Find("SettingWindow/家长监护") != null);
        Assert.Equal(version, game.Get<Text>("SettingWindow/verTxt").Value);
    }
}
