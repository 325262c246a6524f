/*
 * Lists the samples that match the search and turns clicks, keys and toggles into settings of the
 * GalleryWindow. A panel belongs to one stage, so Show must be called once it is instantiated: it
 * restores the settings from the window and adds the listeners that write changes back. Choosing a
 * sample only sets Current and Leaving; the window then ends its loop and builds a new stage with
 * a new panel.
 */
using Lumora.Engine;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;

namespace Lumora.Tool;

/// <summary>The gallery's list of samples and its viewing tools.</summary>
public sealed class GalleryPanel : Component
{
    public Image strip = null!,
        note = null!;
    public TextInput search = null!;
    public ScrollView list = null!;
    public Toggle slow = null!,
        look = null!;
    public Text noteText = null!;
    public Template entry = null!;
    public Magnifier lens = null!;

    GalleryWindow gallery = null!;
    /// <summary>
    /// Indexes into gallery.Samples in the order of the visible rows, so that the arrow keys step
    /// through the filtered list only.
    /// </summary>
    readonly List<int> shown = [];

    internal void Show(GalleryWindow gallery, TemplateReload reload)
    {
        this.gallery = gallery;
        lens.Look(reload, text => Tell(text, false));
        // Restored before the listener is added, so this assignment cannot start a search; Fill
        // runs once at the end instead.
        search.Value = gallery.Search;
        search.OnChanged.AddListener(word =>
        {
            gallery.Search = word;
            Fill();
        });
        // Both toggle listeners are added before the saved values are assigned below, so that a
        // change raised there reaches this stage's clock and the lens.
        slow.OnChanged.AddListener(on =>
        {
            gallery.Slow = on;
            Stage.Clock.TimeScale = on ? 0.15f : 1;
        });
        look.OnChanged.AddListener(on =>
        {
            gallery.Names = on;
            lens.Object.SetActive(on);
        });
        (slow.IsOn, look.IsOn) = (gallery.Slow, gallery.Names);
        strip.Object.SetActive(!gallery.Hidden);
        Fill();
    }

    /// <summary>
    /// An empty text hides the note and prints nothing. The note shows line breaks as dots, while
    /// the console gets the text unchanged.
    /// </summary>
    public void Tell(string text, bool isFault)
    {
        note.Object.SetActive(text != "");
        noteText.Value = text.ReplaceLineEndings(" · ");
        noteText.Colour = Palette.Get(isFault ? "#FF9C8A" : "ivory-50");
        if (text != "")
            Console.WriteLine(text);
    }

    protected override void OnFrame()
    {
        foreach (var key in Stage.Host.Input.Keys)
            switch (key)
            {
                case Key.F1:
                    // The inner assignment flips the stored setting first, and the strip then gets
                    // its opposite.
                    strip.Object.SetActive(gallery.Hidden = !gallery.Hidden);
                    break;
                case Key.F2:
                    slow.IsOn = !slow.IsOn;
                    break;
                case Key.F3:
                    look.IsOn = !look.IsOn;
                    break;
                case Key.Down when !search.Focused:
                    Step(1);
                    break;
                case Key.Up when !search.Focused:
                    Step(-1);
                    break;
            }
    }

    void Step(int by)
    {
        if (shown.Count == 0)
            return;
        // Adding the count keeps the remainder from going negative: Up from row 0 of 5 gives (0 -
        // 1 + 5) % 5 = 4, the last row. If the search hides the current sample, IndexOf gives -1
        // and Down opens the first row.
        var at = shown.IndexOf(gallery.Current);
        Open(shown[(at + by + shown.Count) % shown.Count]);
    }

    void Open(int sample)
    {
        gallery.Current = sample;
        gallery.Leaving = true;
    }

    void Fill()
    {
        var content = list.Content;
        // This loop ends only because DestroyNow takes the child out of the list at once; a
        // delayed removal would repeat it forever.
        while (content.ChildCount > 0)
            content.Child(0).Object.DestroyNow();
        shown.Clear();
        for (var i = 0; i < gallery.Samples.Count; i++)
        {
            var sample = gallery.Samples[i];
            if (!sample.Title.Contains(gallery.Search, StringComparison.OrdinalIgnoreCase))
                continue;
            shown.Add(i);
            var row = entry.Instantiate<Button>(content);
            var words = row.Words!;
            words.Value = sample.Title;
            if (i == gallery.Current)
                words.Colour = Palette.Get("gold-400");
            // The lambda needs a copy of its own: all rows would share the loop variable and see
            // its final value.
            var index = i;
            row.OnClick.AddListener(() => Open(index));
        }
    }
}
