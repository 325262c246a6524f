namespace Lumora.Client.TableUi;

/// <summary>Writes a signed amount in the colour of a gain or a loss.</summary>
static class FlowAmount
{
    public static readonly Colour Win = Colour.Parse("#E96828"),
        Lose = Colour.Parse("#135FA0"),
        RecordLose = Colour.Parse("#395080");

    public static void Show(Text text, long amount, Colour lose) => Show(text, amount < 0, Math.Abs(amount), lose);

    public static void Show(Text text, bool lost, long size, Colour lose)
    {
        text.Value = (lost ? "-" : "+") + App.StringUtils.Num4chn(size);
        text.Colour = lost ? lose : Win;
    }
}
