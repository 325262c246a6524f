namespace Lumora.Client.TableUi;

/// <summary>A horse tile that turns face up. Its frame says whether it counts for the local player, its caption what it did for its owner.</summary>
public sealed class TurningHorse : BaseBehaviour
{
    const float HalfTurn = 0.1f;

    public DisplayCard card = null!;
    public SceneObject outcome = null!;
    public Text target = null!,
        amount = null!;

    int cid;
    bool paidOwner;
    DisplayCardEnum result;

    /// <param name="horse">The tile.</param>
    /// <param name="payment">What it brought its owner; none when it changed nothing.</param>
    /// <param name="ownPayment">What it brought the local player; none when it did not concern him.</param>
    public void Lay(Bean_Desk_HorseItemInfo horse, Bean_Desk_HorseWinInfo? payment, Bean_Desk_HorseWinInfo? ownPayment)
    {
        cid = horse.Cid;
        paidOwner = payment != null;
        result = ownPayment switch
        {
            null => DisplayCardEnum.HorseMiss,
            { Win: true } => DisplayCardEnum.HorseHit,
            _ => DisplayCardEnum.HorseLose,
        };
        target.Value =
            payment != null ? "买中" + GameUtils.GetDirectionChn(payment.TargetUid, GameContext.Uid)
            : horse.Hit == 1 ? "买中赢家"
            : "未中";
        amount.Value = payment != null ? ResultRow.Times(payment.Multi) : "";
        amount.Colour = Colour.Parse(payment?.Multi < 0 ? "jade-700" : "cinnabar-500");
    }

    public void TurnAfter(float seconds) =>
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(seconds)
                .Append(Tween.Scale(card.Transform, new System.Numerics.Vector3(0, 1.1f, 1), HalfTurn))
                .AppendCallback(() =>
                {
                    card.SetCardInfo(cid, result);
                    if (paidOwner)
                        card.tile.Alpha = 1;
                    outcome.SetActive(true);
                })
                .Append(Tween.Scale(card.Transform, 1, HalfTurn))
        );
}
