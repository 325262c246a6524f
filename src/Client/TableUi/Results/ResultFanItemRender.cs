using System.Text;

namespace Lumora.Client.TableUi;

/// <summary>A line of a result: words on the left, their worth on the right, and smaller notes below.</summary>
public sealed class ResultFanItemRender : BaseBehaviour
{
    const float Gap = 5;

    public Text FanLabel = null!,
        MultiLabl = null!,
        noteLabel = null!;

    public void SetValue(string fan, string multi, IReadOnlyList<string>? notes = null)
    {
        FanLabel.Value = fan;
        MultiLabl.Value = multi;
        MultiLabl.Colour = ColourOf(multi);
        WriteNotes(notes ?? []);
        ResetSize();
    }

    public static Colour ColourOf(string amount) =>
        (
            amount.StartsWith('-') ? Meaning.Loss
            : amount == "0" ? Meaning.Neutral
            : Meaning.Gain
        ).OnIvory();

    [CalledByPatches]
    public void FormatText(float size, string color)
    {
        FanLabel.FontSize = MultiLabl.FontSize = size;
        FanLabel.Colour = MultiLabl.Colour = Palette.Get(color);
        ResetSize();
    }

    public void ResetSize()
    {
        FanLabel.Transform.Height = FanLabel.Measure(FanLabel.Transform.Width).Y;
        noteLabel.Transform.Height = noteLabel.Value.Length > 0 ? noteLabel.Measure(noteLabel.Transform.Width).Y : 0;
        Transform.Height = FanLabel.Transform.Height + noteLabel.Transform.Height + Gap;
    }

    /// <summary>Breaks the lines itself: Chinese text may break after any character, but a pattern's name must stay in one piece.</summary>
    void WriteNotes(IReadOnlyList<string> notes)
    {
        var text = new StringBuilder();
        var line = "";
        foreach (var note in notes)
        {
            noteLabel.Value = line.Length > 0 ? $"{line} · {note}" : note;
            if (line.Length > 0 && noteLabel.Measure(float.MaxValue).X > noteLabel.Transform.Width)
            {
                text.Append(line).Append('\n');
                line = note;
            }
            else
                line = noteLabel.Value;
        }
        noteLabel.Value = text.Append(line).ToString();
    }
}
