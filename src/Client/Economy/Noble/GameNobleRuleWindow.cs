/*
 * Shows the text its opener passes in, sorted by the order and layer that opener chooses.
 */
namespace Lumora.Client.Economy;

/// <summary>Shows the rules of the noble ranks.</summary>
public sealed class GameNobleRuleWindow : BaseWindow
{
    public Text contentTxt = null!;

    public void SetCanvasSortOrder(int priority, string layer = WindowSorting.DefaultLayer) => this.SortOutsideTable(true, priority, layer);

    /// <summary>
    /// A raw string may carry CRLF from its source file, hence the conversion.
    /// </summary>
    public void SetContentTxt(string text) => contentTxt.Value = text.ReplaceLineEndings("\n");
}
