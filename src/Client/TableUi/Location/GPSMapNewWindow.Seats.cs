/*
 * Draws the map from one snapshot of the four seats, places, which UpdateView replaces before it
 * calls DrawLines, DrawIcons and DrawDetectPanel. What may be shown depends on status, gpsOpen and
 * newDisplay, set in the window's opening code. The detail panel first writes locked texts, and
 * Reveal then overwrites them for the seats that may be seen. If the own address turns out to be
 * missing, drawing can itself start a position report through DrawMyFailAdd.
 */
namespace Lumora.Client.TableUi;

/// <summary>The map itself: lines, portraits, and each seat's address and network address.</summary>
public sealed partial class GPSMapNewWindow
{
    /// <summary>Players at most this many metres apart are drawn as a warning.</summary>
    const int WARNING_DIS = 50;

    const string NotAuthorised = "位置:该玩家未授权";

    /// <summary>In the order of <see cref="TablePlaces.Pairs"/>.</summary>
    public DistanceLine[] lines = null!;
    public RoundImage[] Avatars = null!;
    public SceneObject[] Detects = null!;

    /// <summary>They stand beside a warning's red text, since not everybody sees its colour.</summary>
    public SceneObject[] AddressMarks = null!,
        IpMarks = null!;

    public Text[] NickNames = null!,
        IpLabels = null!,
        Addresss = null!;

    /// <summary>
    /// Four empty seats until the first UpdateView, because Open registers its listeners before the
    /// fetch whose callback fills this, and UpdateProtectInfo reads it through GetOthers.
    /// </summary>
    TablePlaces places = new(new Bean_Stage_PlayerInfo?[TablePlaces.TotalNum]);

    void DrawLines()
    {
        // Unlocking still counts as locked here, so the distances appear when the animation ends,
        // unless the room's switch shows them anyway.
        var locked = status != Status.Unlocked && !gpsOpen;
        foreach (var (line, (a, b)) in lines.Zip(TablePlaces.Pairs))
        {
            var distance = locked ? TablePlaces.Unknown : places.Distance(a, b);
            // The marker for an unknown distance is tested first, so that it is not compared as
            // metres. Exactly 50 is still a warning.
            if (distance == TablePlaces.Unknown)
                line.Draw("game_gps_line_003", "game_gps_line_3", "未知", Meaning.Neutral.OnIvory());
            else if (distance <= WARNING_DIS)
                line.Draw("game_gps_line_001", "game_gps_line_1", TablePlaces.ConvS(distance), Colour.White);
            else
                line.Draw("game_gps_line_002", "game_gps_line_2", TablePlaces.ConvS(distance), Colour.White);
        }
    }

    void DrawIcons()
    {
        for (var seat = 0; seat < TablePlaces.TotalNum; seat++)
        {
            var player = places.Players[seat];
            Avatars[seat].Object.SetActive(player != null);
            NickNames[seat].Object.SetActive(player != null);
            if (player == null)
                continue;
            // The map is redrawn several times while it is open, for instance at both ends of the
            // unlocking animation, so a portrait that already has this address is not loaded
            // again.
            if (!Avatars[seat].CheckSameUrl(player.AvtarUrl))
                Avatars[seat].SetAsyncUrl(player.AvtarUrl);
            NickNames[seat].Value = player.Nickname;
        }
    }

    /// <summary>Stands for what only the full check shows.</summary>
    static string Locked => CanBuy ? "升级后可查看" : "未公开";

    /// <summary>
    /// In the new display seat 0 keeps this text if its address is empty and DrawMyFailAdd writes
    /// nothing. UpdateView compares the label with it to decide whether to ask the iOS host for the
    /// permission's state.
    /// </summary>
    static string LockedAddress => "位置:" + Locked;

    int FirstDetailedSeat => newDisplay ? 0 : 1;

    void DrawDetectPanel()
    {
        for (var seat = FirstDetailedSeat; seat < TablePlaces.TotalNum; seat++)
        {
            Detects[seat].SetActive(places.Players[seat] != null);
            if (places.Players[seat] is not { } player)
                continue;
            IpLabels[seat].Object.SetActive(PlayerInfoMgr.Instance.loginData?.sw?.showIP is not (null or 0));
            Addresss[seat].Value = LockedAddress;
            Addresss[seat].Colour = Meaning.Highlight.OnDark();
            IpLabels[seat].Value = "IP:" + Locked;
            IpLabels[seat].Colour = Meaning.Highlight.OnDark();
            AddressMarks[seat].SetActive(false);
            IpMarks[seat].SetActive(false);
            // The own seat is revealed in every status; the others keep the locked texts until the
            // check is unlocked.
            if (status == Status.Unlocked || seat == 0)
                Reveal(seat, player);
        }
    }

    void Reveal(int seat, Bean_Stage_PlayerInfo player)
    {
        // Seat 2 is compared with 0, 1 and 3 in the new display, but with 1 and 3 in the old one,
        // where the own seat has no details.
        var others = Enumerable.Range(0, TablePlaces.TotalNum).Where(other => other >= FirstDetailedSeat && other != seat).ToList();
        // A shared network address warns only together with closeness, within 50 metres; a shared
        // place name warns by itself.
        var sharesNetwork = others.Any(other => places.SameIp(seat, other) && places.AreWithin(seat, other, WARNING_DIS));
        IpLabels[seat].Value = "IP:" + TablePlaces.HideIP(player.Ip);
        Warn(IpLabels[seat], IpMarks[seat], sharesNetwork);
        Warn(Addresss[seat], AddressMarks[seat], others.Any(other => places.SameAddress(seat, other)));

        var address = places.Address(seat);
        // An empty address is shown as a missing permission, while UnknownAddress means a failed
        // look-up and is reworded in the new display.
        if (address.Length > 0)
            Addresss[seat].Value = "位置:" + (newDisplay && address == TablePlaces.UnknownAddress ? "获取失败" : address);
        else if (seat == 0)
            DrawMyFailAdd();
        else
            Addresss[seat].Value = newDisplay ? NotAuthorised : "位置:该玩家未授权位置";
    }

    static void Warn(Text label, SceneObject mark, bool shared)
    {
        label.Colour = (shared ? Meaning.Warning : Meaning.Neutral).OnDark();
        mark.SetActive(shared);
    }

    /// <summary>The own address is missing: reports it once if that is allowed, and otherwise offers to allow it.</summary>
    void DrawMyFailAdd()
    {
        var allowed = DeviceLocation.Instance.EnabledByUser;
        if (allowed && !autoReported)
        {
            // Set before the report starts, so that a redraw with the address still missing does
            // not start another one.
            autoReported = true;
            OnReport();
        }
        if (allowed || TableNow.Overlay == null)
            return;
        BtnAuth.SetActive(true);
        Addresss[0].Value = "位置:未授权";
    }
}
