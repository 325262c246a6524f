using Lumora.Engine.Ui;

namespace Lumora.Engine.Tests;

/// <summary>The sheet of all widgets. With UI_SHEET=folder its pictures are kept, to be looked at.</summary>
public sealed class UiSheet : IDisposable
{
    readonly UiScreen screen = new();

    public void Dispose() => screen.Dispose();

    [Fact]
    public void Every_widget_shows_in_every_state()
    {
        Templates.Instantiate("Widgets", screen.Root);
        screen.Frames(2);
        screen.Stage.Find("written")!.GetComponent<TextInput>()!.Focus();
        Picture("widgets");

        // Layout groups that measure each other must not loop forever.
        screen.World.Focused!.EndEditing();
        screen.Frames();
        var version = screen.Stage.Version;
        screen.Frames(60);
        Assert.Equal(version, screen.Stage.Version);
        screen.Click(screen.Stage.Find("rounds")!.GetComponent<DropDown>()!);
        Picture("open");
    }

    void Picture(string name)
    {
        var png = Snapshot.Png(screen.Stage);
        if (Environment.GetEnvironmentVariable("UI_SHEET") is { Length: > 0 } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), png);
        Assert.True(png.Length > 100_000, "The sheet is almost empty");
    }
}
