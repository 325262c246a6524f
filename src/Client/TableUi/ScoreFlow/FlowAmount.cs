namespace Lumora.Client.TableUi;

/// <summary>Writes a signed amount in the colour of a gain or a loss.</summary>
static class FlowAmount
{
    public static void Show(Text text, long amount)
    {
        text.Value = App.StringUtils.Exact(amount);
        text.Colour = MeaningColours.OfAmount(amount);
    }
}
