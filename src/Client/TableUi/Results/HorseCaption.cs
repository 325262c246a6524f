namespace Lumora.Client.TableUi;

/// <summary>The frame and words of a horse in the reveal: whether it counts for the local player, and what it did for its owner.</summary>
public sealed class HorseCaption : BaseBehaviour
{
    public Image frame = null!;
    public SceneObject outcome = null!;
    public Text target = null!,
        amount = null!;

    /// <summary>Fills the caption, which stays hidden until its tile has turned.</summary>
    /// <param name="horse">The tile.</param>
    /// <param name="payment">What it brought its owner; none when it changed nothing.</param>
    /// <param name="hit">How it concerns the local player.</param>
    public void SetData(Bean_Desk_HorseItemInfo horse, Bean_Desk_HorseWinInfo? payment, DisplayCardEnum hit)
    {
        frame.Object.SetActive(hit != DisplayCardEnum.HorseMiss);
        frame.Sprite = hit == DisplayCardEnum.HorseHit ? "tile-frame" : "tile-frame-lose";
        target.Value =
            payment != null ? "买中" + GameUtils.SeatName(payment.TargetUid)
            : horse.Hit == 1 ? "买中赢家"
            : "未中";
        amount.Value = payment != null ? ResultRow.Times(payment.Multi) : "";
        amount.Colour = MeaningColours.OfAmount(payment?.Multi ?? 0);
    }
}
