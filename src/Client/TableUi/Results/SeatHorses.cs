namespace Lumora.Client.TableUi;

/// <summary>One player's card in the horse reveal of a coin round: portrait, name and a caption for each horse. The 3D tiles lie over it.</summary>
public sealed class SeatHorses : BaseBehaviour
{
    public const float TilePitch = 124;
    const float CardMargin = 24;

    public Image bg = null!;
    public IconBase avatar = null!;
    public Text labName = null!,
        seatName = null!;
    public Transform tiles = null!;
    public Template horseTemplate = null!;

    /// <summary>The card's width for so many horses; it never gets narrower than for two.</summary>
    public static float WidthFor(int horses) => Math.Max(2, horses) * TilePitch + CardMargin;

    /// <summary>Fills the card and returns the tiles for its 3D group.</summary>
    public List<KaimaCardInfo> Show(
        Bean_Desk_PartnerInfo player,
        IReadOnlyList<Bean_Desk_HorseItemInfo> horses,
        IEnumerable<Bean_Desk_HorseWinInfo> payments
    )
    {
        Transform.Width = WidthFor(horses.Count);
        bg.Sprite = player.Uid == GameContext.Uid ? "horse-well-own" : "horse-well";
        avatar.SetData(player);
        labName.Value = player.Nickname;
        seatName.Value = GameUtils.SeatName(player.Uid);
        var laid = new List<KaimaCardInfo>();
        foreach (var horse in horses)
        {
            var payment = payments.LastOrDefault(payment => payment.SourceUid == player.Uid && payment.Cid == horse.Cid);
            // A winner's horse may count without a payment of its own.
            var hit = payment == null && horse.Hit == 1 ? DisplayCardEnum.HorseHit : KaimaCardInfo.HitOf(payment);
            horseTemplate.Instantiate<HorseCaption>(tiles).SetData(horse, payment, hit);
            laid.Add(new(horse.Cid, hit));
        }
        return laid;
    }

    /// <summary>Shows what the horses did, and returns those that have won something.</summary>
    public IEnumerable<HorseCaption> ShowOutcomes()
    {
        var captions = tiles.Object.GetComponentsInChildren<HorseCaption>();
        foreach (var caption in captions)
            caption.outcome.SetActive(true);
        return captions.Where(caption => caption.Pays);
    }
}
