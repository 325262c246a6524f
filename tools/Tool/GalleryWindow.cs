/*
 * Keeps one window open and plays the chosen sample in it, on a stage that Play builds anew each
 * time. Play returns once Leaving is set, by the panel or by a changed template, and Show calls it
 * again until the window closes. The settings are kept here because the panel goes with its stage.
 */
using Lumora.Desktop;
using Lumora.Desktop.Machine;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Lumora.Engine.Testing;
using Lumora.Engine.Ui;

namespace Lumora.Tool;

/// <summary>Browses the samples in the real window. Each gets a fresh stage; the panel's settings carry over.</summary>
sealed class GalleryWindow : IDisposable
{
    readonly GameWindow window = new("Lumora · gallery");
    readonly DesktopMachine machine = new("gallery");

    GalleryWindow(IReadOnlyList<Sample> samples) => Samples = samples;

    /// <summary>
    /// Current is an index into this list; GalleryCommand turns an empty selection away, so the
    /// initial 0 is valid.
    /// </summary>
    public IReadOnlyList<Sample> Samples { get; }

    // The settings chosen in the panel.
    public int Current { get; set; }
    public string Search { get; set; } = "";
    public bool Hidden { get; set; }
    public bool Slow { get; set; }
    public bool Names { get; set; }

    /// <summary>The current stage is being replaced by the chosen sample.</summary>
    public bool Leaving { get; set; }

    public static int Show(IReadOnlyList<Sample> samples)
    {
        using var gallery = new GalleryWindow(samples);
        while (!GameWindow.Closing)
            gallery.Play();
        return 0;
    }

    void Play()
    {
        // Must be reset first, or the loop at the end would stop before its first step.
        Leaving = false;
        var log = new LogList();
        using var stage = new Stage(new BorrowedMachine(machine, log));
        var reload = Templates.Watch();
        string? fault = null;
        // A sample that cannot open does not end the gallery: its message is kept, and the panel
        // opened afterwards shows it.
        try
        {
            Showcase.Open(Samples[Current], "lobby");
        }
        catch (Exception e)
        {
            fault = e.Message;
        }
        var panel = OpenPanel(stage, reload);
        panel.Tell(fault ?? string.Join(" ", log.Errors), isFault: fault != null || log.Errors.Any());
        reload.Changed += (_, _) => Leaving = true;
        // Null means that the templates were read without faults. If the sample had failed to
        // open, only a new stage can try it again; otherwise clearing the note is enough.
        reload.Read += faults =>
        {
            if (faults != null)
                panel.Tell(faults, true);
            else if (fault != null)
                Leaving = true;
            else
                panel.Tell("", false);
        };
        while (!Leaving && !GameWindow.Closing)
            window.Step(stage);
    }

    GalleryPanel OpenPanel(Stage stage, TemplateReload reload)
    {
        // Magnifier skips roots by this name, so both places must change together.
        var canvas = new SceneObject("GalleryCanvas").AddComponent<Canvas>();
        (canvas.SortingLayer, canvas.SortingOrder) = ("UI", 10_000);
        // Read again for each stage, so an edit of this file shows with the next sample.
        var file = Path.Combine(AppContext.BaseDirectory, "gallery.xml");
        var panel = Templates.FromText("gallery", File.ReadAllText(file), "gallery.xml")!.Instantiate<GalleryPanel>(canvas.Transform);
        panel.Show(this, reload);
        return panel;
    }

    public void Dispose()
    {
        machine.Dispose();
        window.Dispose();
    }
}
