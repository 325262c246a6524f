/*
 * Checks what the client remembers and measures: stored settings across a restart, damaged values,
 * values kept per player, and the screen size. Each test gets its own Game and reaches the
 * settings through App, as the client does. Restart stands for closing and opening the program, so
 * values read after it must come from storage.
 */
namespace Lumora.Client.Tests.Framework;

public sealed class SettingsTests : IDisposable
{
    readonly Game game = new();

    LocalStorages Settings => App.LocalStorage;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Settings_outlive_the_program_and_secrets_are_not_readable()
    {
        // Read before anything is stored, so these are the defaults: music on, vibration off.
        Assert.True(Settings.GetBool(LocalStorageKey.MusicOn));
        Assert.False(Settings.GetBool(LocalStorageKey.HuVibrator));
        Settings.SetBool(LocalStorageKey.MusicOn, false);
        Settings.SetString(LocalStorageKey.SessionKey, "178359|the-session-text|1767614400000");
        game.Restart();
        Assert.False(Settings.GetBool(LocalStorageKey.MusicOn));
        // A switch is stored as text under its name with Bool added.
        Assert.Equal("False", game.Stage.Single<Preferences>().GetString("MusicOnBool"));
        Assert.StartsWith("178359|", Settings.GetString(LocalStorageKey.SessionKey));
        // Searches the whole data folder, so the session text may not be readable in any file
        // there, whichever one holds it.
        foreach (var file in Directory.EnumerateFiles(game.Host.DataFolder, "*", SearchOption.AllDirectories))
            Assert.DoesNotContain("the-session-text", File.ReadAllText(file));
    }

    [Fact]
    public void A_damaged_switch_is_off_and_said()
    {
        game.Expect("was not recognized as a valid Boolean");
        // Boolean parsing ignores case and surrounding spaces, so this counts as true. The word
        // yes cannot be parsed; it reads as false and the parser's message is logged.
        Settings.SetString("SoundOnBool", " TRUE ");
        Assert.True(Settings.GetBool(LocalStorageKey.SoundOn));
        Settings.SetString("SoundOnBool", "yes");
        Assert.False(Settings.GetBool(LocalStorageKey.SoundOn));
    }

    [Fact]
    public void Players_keep_their_values_apart()
    {
        (GameContext.loginSuccess, GameContext.Uid) = (true, 10086);
        // The player's number becomes part of the key, so after the change to 10087 the same name
        // finds nothing.
        GameUtils.SetPlayerLocalStorage("SignPopTime", "5");
        Assert.Equal("5", Settings.GetString("10086===SignPopTime"));
        GameContext.Uid = 10087;
        Assert.Equal("", GameUtils.GetPlayerLocalStorage("SignPopTime"));
        // These values share a single key as one JSON object, and no player number is part of it.
        KeychainManager.Instance.SetData("RateSuccessCount", "3");
        Assert.Equal("""{"RateSuccessCount":"3"}""", Settings.GetString("KeychainStoreKey"));
    }

    /// <summary>
    /// The size is divided by the smaller of width / 1280 and height / 720. For 2340 by 1080 that
    /// is 1.5, giving 1560 by 720; for 2048 by 1536 it is 1.6, giving 1280 by 960.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, 1280, 720, 0)]
    [InlineData(2340, 1080, 1560, 720, 50)]
    [InlineData(2048, 1536, 1280, 960, 0)]
    public void The_screen_is_measured_anew_when_the_window_changes(int width, int height, float across, float upright, float bar)
    {
        // Made before the size changes, so it has to follow the change and not just measure at its
        // start.
        var scaled = new SceneObject("scaled").AddComponent<WindowCameraScaler>();
        game.Advance(0.1f);
        (game.Host.Screen.Width, game.Host.Screen.Height) = (width, height);
        game.Advance(0.1f);
        var device = App.DeviceManager;
        Assert.Equal((across, upright, bar), (device.GetScreenWidth(), device.GetScreenHeight(), device.GetLeftBarWidth()));
        Assert.Equal(new System.Numerics.Vector2(across, upright), game.Stage.Single<FlatWorld>().Size);
        // Only 2048 by 1536 is tall enough for the smaller scale: 1536 is more than 2048 * 0.6 =
        // 1228.8.
        Assert.Equal(height > width * 0.6f ? 0.75f : 1, scaled.Transform.LocalScale.X, 0.001f);
    }
}
