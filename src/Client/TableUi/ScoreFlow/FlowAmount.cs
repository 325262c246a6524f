namespace Lumora.Client.TableUi;

/// <summary>Writes a signed amount in the colour of a gain or a loss.</summary>
static class FlowAmount
{
    public static void Show(Text text, long amount)
    {
        var sign =
            amount > 0 ? "+"
            : amount < 0 ? "-"
            : "";
        (text.Value, text.Colour) = (sign + App.StringUtils.ConvertToChineseUnit(Math.Abs(amount)), MeaningColours.OfAmount(amount));
    }
}
