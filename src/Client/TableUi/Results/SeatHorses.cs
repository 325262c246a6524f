namespace Lumora.Client.TableUi;

/// <summary>One player's horses in the reveal of a coin round: large tiles, each with the seat it fell on and what it won or cost.</summary>
public sealed class SeatHorses : BaseBehaviour
{
    const float TilePitch = 124,
        CardMargin = 24;

    public Image bg = null!;
    public IconBase avatar = null!;
    public Text labName = null!,
        seatName = null!;
    public Transform tiles = null!;
    public Template horseTemplate = null!;

    /// <summary>The card's width for so many horses; it never gets narrower than for two.</summary>
    public static float WidthFor(int horses) => Math.Max(2, horses) * TilePitch + CardMargin;

    /// <summary>Lays the tiles face down and returns them, to be turned over.</summary>
    public List<TurningHorse> Show(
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
        seatName.Value = GameUtils.GetDirectionChn(player.Uid, GameContext.Uid);
        var laid = new List<TurningHorse>();
        foreach (var horse in horses)
        {
            var tile = horseTemplate.Instantiate<TurningHorse>(tiles);
            bool IsFor(Bean_Desk_HorseWinInfo payment) => payment.SourceUid == player.Uid && payment.Cid == horse.Cid;
            tile.Lay(horse, payments.FirstOrDefault(IsFor), ownPayments.LastOrDefault(IsFor));
            laid.Add(tile);
        }
        return laid;
    }
}
