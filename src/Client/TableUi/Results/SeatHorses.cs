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
        IEnumerable<Bean_Desk_HorseWinInfo> payments,
        IEnumerable<Bean_Desk_HorseWinInfo> ownPayments
    )
    {
        Transform.Width = WidthFor(horses.Count);
        bg.Sprite = player.Uid == GameContext.Uid ? "row-lit" : "well";
        avatar.SetData(player);
        labName.Value = player.Nickname;
        seatName.Value = GameUtils.SeatName(player.Uid);
        var laid = new List<KaimaCardInfo>();
        foreach (var horse in horses)
        {
            bool IsFor(Bean_Desk_HorseWinInfo payment) => payment.SourceUid == player.Uid && payment.Cid == horse.Cid;
            var hit = KaimaCardInfo.HitOf(ownPayments.LastOrDefault(IsFor));
            horseTemplate.Instantiate<HorseCaption>(tiles).SetData(horse, payments.FirstOrDefault(IsFor), hit);
            laid.Add(new(horse.Cid, hit));
        }
        return laid;
    }

    public void ShowOutcomes()
    {
        foreach (var caption in tiles.Object.GetComponentsInChildren<HorseCaption>())
            caption.outcome.SetActive(true);
    }
}
