using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The tile that wins, and the multiple that the server has announced for it. It is shown once.</summary>
public sealed class WinPreview : BaseBehaviour
{
    public FrontHandCard card = null!;
    public Text num = null!;

    public void Show(Bean_Card_HandCardInfo? tile, bool inUnits)
    {
        if (tile == null || Model is not { huScore: > 0 } table)
        {
            Object.SetActive(false);
            return;
        }
        Object.SetActive(true);
        card.SetCardInfo(tile);
        num.Value = (inUnits ? App.StringUtils.ConvertToChineseUnit(table.huScore) : table.huScore.ToString()) + "倍";
        table.huScore = 0;
    }
}
