/*
 * Checks how the command line becomes Options, and how WindowPlace chooses a window's size for a
 * given screen. The tests work on plain values and open no window. A refused command line must
 * throw an ArgumentException whose message contains the first argument.
 */
using Lumora.Desktop;
using Lumora.Desktop.Machine;

namespace Lumora.EndToEnd.Tests;

public class OptionsTests
{
    [Fact]
    public void The_command_line_is_understood()
    {
        Options options = Options.Parse([
            "--server",
            "http://192.168.1.5:9100",
            "--profile",
            "second_player",
            "--size",
            "1600x900",
            "--debug",
        ]);
        // The server was given without a path, so "server1/" is added to it.
        Assert.Equal(
            ("http://192.168.1.5:9100/server1/", "second_player", (1600, 900), true),
            (options.Server!.ToString(), options.Profile, options.Size!.Value, options.Debug)
        );
        // Without arguments the server and the size stay null, so code that uses them must expect
        // that; only the profile has a name of its own.
        Assert.Equal(
            (null, "default", null, false),
            (Options.Parse([]).Server, Options.Parse([]).Profile, Options.Parse([]).Size, Options.Parse([]).Debug)
        );
    }

    /// <summary>
    /// A Uri resolves relative names against the last slash: "x" against "server1" replaces it,
    /// while against "server1/" it gives "server1/x".
    /// </summary>
    [Theory]
    [InlineData("http://192.168.1.5:9200/server1", "http://192.168.1.5:9200/server1/")]
    [InlineData("https://game.example/server1/", "https://game.example/server1/")]
    public void The_folder_of_a_server_ends_with_a_slash(string given, string address) =>
        Assert.Equal(address, Options.Parse(["--server", given]).Server!.ToString());

    /// <summary>
    /// A bare port must not open the server to the network; that takes an explicit address.
    /// </summary>
    [Theory]
    [InlineData("9100", "127.0.0.1:9100")]
    [InlineData("192.168.1.5:9100", "192.168.1.5:9100")]
    public void A_server_for_friends_stays_on_loopback_unless_an_address_is_given(string given, string place) =>
        Assert.Equal(place, Options.Parse(["--serve", given]).Serve!.ToString());

    /// <summary>
    /// Nobody can join at a wildcard address, so without a network address the loopback one of the
    /// same family is named. The space after the address makes sure that the port ends there.
    /// </summary>
    [Theory]
    [InlineData("0.0.0.0:9100", "http://127.0.0.1:9100")]
    [InlineData("[::]:9100", "http://[::1]:9100")]
    public void A_server_that_is_in_no_network_yet_says_where_it_serves(string given, string address) =>
        Assert.StartsWith($"A friend joins with: ./play --server {address} ", Options.Parse(["--serve", given]).TellWayIn(null).First());

    /// <summary>The window has a frame, and most desktops have a task bar.</summary>
    [Theory]
    [InlineData(3840, 2160, 2560)]
    [InlineData(1920, 1080, 1280)]
    [InlineData(1366, 768, 1152)]
    [InlineData(1024, 768, 960)]
    [InlineData(800, 600, 640)]
    public void The_window_fits_the_screen(int width, int height, int wide) =>
        Assert.Equal((wide, wide * 9 / 16), WindowPlace.SizeOn(width, height));

    /// <summary>
    /// On a 1920 x 1080 screen a height of 900 leaves room and is kept. 1040 does not, and the size
    /// falls back to the 1280 that such a screen gets without a choice.
    /// </summary>
    [Theory]
    [InlineData(1900, 900, 1900)]
    [InlineData(1900, 1040, 1280)] // it was chosen on a larger screen
    public void The_players_own_size_is_kept_while_it_fits(int width, int height, int wide) =>
        Assert.Equal(wide, WindowPlace.SizeOn(1920, 1080, (width, height)).Width);

    /// <summary>A profile names a folder: it must never lead out of the player's data.</summary>
    [Theory]
    [InlineData("--profile", "../other")]
    [InlineData("--profile", "")]
    [InlineData("--server", "file:///etc/passwd")]
    [InlineData("--server", "localhost")]
    [InlineData("--size", "1600")]
    [InlineData("--size", "0x900")]
    [InlineData("--size")]
    [InlineData("--serve", "0")]
    [InlineData("--serve", "65534")]
    [InlineData("--serve", "192.168.1.5")]
    [InlineData("--serve", "9100", "--server", "http://192.168.1.5:9100")]
    [InlineData("--serve", "192.168.1.5:9100", "--debug")]
    [InlineData("--fast")]
    public void What_makes_no_sense_is_refused_with_its_name(params string[] args) =>
        Assert.Contains(args[0], Assert.Throws<ArgumentException>(() => Options.Parse(args)).Message);
}
