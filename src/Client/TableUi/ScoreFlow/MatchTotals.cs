using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Each player's points over the finished rounds of a match, a card for each seat.</summary>
public sealed class MatchTotals : Component
{
    /// <summary>By relative seat, 1 to 4.</summary>
    public Text[] nickname = [],
        total = [];
    public IconBase[] portrait = [];

    /// <summary>After a match's final result the seats are in the temporary store.</summary>
    static Bean_Desk_PartnerInfo[] partnerList =>
        Model?.partnerList ?? GameUtils.GetTempData(GameUtils.LastSeats) as Bean_Desk_PartnerInfo[] ?? [];

    public void ShowDuiJu()
    {
        for (var seat = Direction.Front; seat <= Direction.Left; seat++)
        {
            var player = partnerList.FirstOrDefault(player => GetPlayerRelativeDirection(player.Uid) == seat);
            nickname[(int)seat].Transform.Parent!.Object.SetActive(player != null);
            if (player == null)
                continue;
            var points = Model?.duijuInfo?.Sum(round => (long)round.UserPointMap.GetValueOrDefault(player.Uid)) ?? 0;
            portrait[(int)seat].SetData(player);
            nickname[(int)seat].Value = player.Nickname;
            total[(int)seat].Value = points.ToString("+0;-0;0");
            total[(int)seat].Colour = MeaningColours.OfAmount(points);
        }
    }

    static int GetPlayerWind(long uid) => partnerList.FirstOrDefault(player => player.Uid == uid)?.DoorWind ?? 0;

    // The seat only orders the columns, so every table counts as one of four.
    static Direction GetPlayerRelativeDirection(long uid) =>
        StoredRoundFlow.RelativeSeat(GetPlayerWind(GameContext.Uid), GetPlayerWind(uid), 4);
}
