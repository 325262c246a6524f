/*
 * Shows the distances between the players of a room with up to four seats, and one verdict for all
 * of them. Open fixes the seat count, then UpdateView builds one player list that both the lines
 * and the portraits index by seat. DrawLines also gathers the verdict from the pairs it draws.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The older location map, for game types without the start-of-game test: distances and a safe or danger sign.</summary>
public sealed class GPSMapWindow : BaseWindow
{
    /// <summary>Players less than this many metres apart are drawn as a warning.</summary>
    const int WARNING_DIS = 100;

    /// <summary>In the order of <see cref="TablePlaces.Pairs"/>.</summary>
    public DistanceLine[] lines = null!;
    public SceneObject[] seats = null!;
    public RoundImage[] Avatars = null!;
    public Text[] NickNames = null!;
    public Image TipImg = null!;
    public Text verdict = null!;

    int TotalNum;

    public override void Open(object?[] data)
    {
        base.Open(data);
        // The room's own configuration decides, then the room rules, then the full four seats.
        // UpdateView needs the count, so it is set first.
        TotalNum = Json.Parse(Model?.homeInfo?.HomeConfig).Int("playerNum", Room?.playerNum ?? TablePlaces.TotalNum);
        UpdateView();
    }

    public void UpdateView()
    {
        // With fewer than four seats the players close up, in the order of their directions.
        var players = Enumerable
            .Range(1, TablePlaces.TotalNum)
            .Select(direction => Model?.GetPlayerInfoByDirection((Direction)direction))
            .Where(player => player != null || TotalNum == TablePlaces.TotalNum)
            .ToList();
        // With three seats and players in directions 1, 2 and 4, the list indices are 0, 1 and 2.
        // With four seats an empty one stays as null, so that the later players keep their index.
        DrawLines([.. players.Select(player => LocationPoint.From(Json.Parse(player?.Position)))]);
        DrawIcon(players);
    }

    void DrawLines(List<LocationPoint?> points)
    {
        var warns = false;
        foreach (var (line, (a, b)) in lines.Zip(TablePlaces.Pairs))
        {
            // With three seats, a pair whose second seat is 3 is hidden and takes no part in the
            // verdict.
            line.Object.SetActive(b < TotalNum);
            if (b >= TotalNum)
                continue;
            var distance = Cal(points.ElementAtOrDefault(a), points.ElementAtOrDefault(b));
            // 99.9 metres is close and 100 is not. An unknown distance leaves the verdict as it
            // is.
            var isClose = distance is not TablePlaces.Unknown and < WARNING_DIS;
            SetLine(line, distance, isClose);
            warns |= isClose;
        }
        TipImg.Sprite = warns ? "game_gps_sign_danger_png" : "game_gps_sign_safe_png";
        verdict.Value = warns ? "有玩家距离过近，请注意" : "没有发现距离过近的玩家";
    }

    /// <summary>
    /// A seat that is empty or has no position gives Unknown instead of a distance.
    /// </summary>
    static double Cal(LocationPoint? from, LocationPoint? to) =>
        from == null || to == null ? TablePlaces.Unknown : GameUtils.GetDistance(from.x, from.y, to.x, to.y);

    static void SetLine(DistanceLine line, double distance, bool isClose)
    {
        var text = distance == TablePlaces.Unknown ? "??m" : TablePlaces.ConvS(distance);
        if (isClose)
            line.Draw("game_gps_line_4_png", "game_gps_line_3_png", text, Colour.White);
        else
            line.Draw("game_gps_line_2_png", "game_gps_line_1_png", text, Colour.White);
    }

    void DrawIcon(List<Bean_Stage_PlayerInfo?> players)
    {
        for (var seat = 0; seat < seats.Length; seat++)
        {
            var player = seat < TotalNum ? players.ElementAtOrDefault(seat) : null;
            seats[seat].SetActive(seat < TotalNum);
            Avatars[seat].Object.SetActive(player != null);
            NickNames[seat].Value = player == null ? "" : player.Nickname;
            // Seat 0 prefers the portrait from the login data and falls back to the one in the
            // room's data.
            if (player != null)
                Avatars[seat].SetAsyncUrl((seat == 0 ? PlayerInfoMgr.Instance.loginData?.userInfo.avatarUrl : null) ?? player.AvtarUrl);
        }
    }
}
