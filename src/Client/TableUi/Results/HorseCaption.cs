namespace Lumora.Client.TableUi;

/// <summary>The frame and words of a horse in the reveal: what it did for its owner.</summary>
public sealed class HorseCaption : BaseBehaviour
{
    public Image frame = null!;
    public SceneObject outcome = null!;
    public Text target = null!,
        amount = null!;

    /// <summary>The horse has won something for its owner.</summary>
    public bool Pays { get; private set; }

    /// <summary>Fills the caption, which stays hidden until its tile has turned.</summary>
    /// <param name="horse">The tile.</param>
    /// <param name="payment">What it brought its owner; none when it changed nothing.</param>
    /// <param name="hit">Whether he won or lost by it.</param>
    public void SetData(Bean_Desk_HorseItemInfo horse, Bean_Desk_HorseWinInfo? payment, DisplayCardEnum hit)
    {
        Pays = hit == DisplayCardEnum.HorseHit;
        frame.Object.SetActive(hit != DisplayCardEnum.HorseMiss);
        frame.Sprite = hit == DisplayCardEnum.HorseHit ? "tile-frame" : "tile-frame-lose";
        target.Value =
            payment != null ? "买中" + GameUtils.SeatName(payment.TargetUid)
            : horse.Hit == 1 ? "买中赢家"
            : "未中";
        amount.Value = payment != null ? ResultRow.Times(payment.Multi) : "";
        amount.Colour = MeaningColours.MeaningOf(payment?.Multi ?? 0).OnDark();
    }
}
