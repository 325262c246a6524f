/*
 * Draws the flat table's dashboard by switching pictures, texts and flags on and off, while the
 * base class decides when through the overridden methods. The countdown digits and the two dice
 * share one place, so showing either clears the other. UpdateWindInfo gives seats their winds, and
 * ShowTurn then lights the flag of the seat to move. A dice roll runs on the overlay and comes
 * back through ShowDiceInfo, which lays out the result and may start the dealer's flight.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The dashboard of the flat table: winds, turn flags, countdown and dice as pictures.</summary>
public sealed class FlatDashBoard : DashBoard
{
    static readonly string[] winds = ["east", "south", "west", "north"];

    public ArtNumber countdown = null!;
    public Text wallCount = null!;
    public SceneObject windInfo = null!,
        licenseFlag = null!;
    public Image windIconFront = null!,
        windIconRight = null!,
        windIconTop = null!,
        windIconLeft = null!;
    public LicenceFlag licenseFlagFront = null!,
        licenseFlagRight = null!,
        licenseFlagTop = null!,
        licenseFlagLeft = null!;
    public Image diceLeft = null!,
        diceRight = null!;

    protected override void OnCreate() => ResetDashboard();

    public Image? GetWindIcon(Direction direction) => BySeat(direction, windIconFront, windIconRight, windIconTop, windIconLeft);

    public LicenceFlag? GetLicenseFlag(Direction direction) =>
        BySeat(direction, licenseFlagFront, licenseFlagRight, licenseFlagTop, licenseFlagLeft);

    /// <summary>
    /// Seats count from 1 in the order front, right, top, left: 1 gives the first part, while 0 or
    /// 5 gives null, so callers must expect null.
    /// </summary>
    static T? BySeat<T>(Direction seat, params T[] parts) => parts.ElementAtOrDefault((int)seat - 1);

    /// <summary>The picture of a wind, white for a turn flag; empty for an unknown wind.</summary>
    static string GetWindSource(int wind, bool flag) => winds.ElementAtOrDefault(wind - 1) is { } name ? name + (flag ? "_white" : "") : "";

    /// <summary>
    /// Read from the front seat's flag, so the countdown colour depends on what ShowFlag last set.
    /// </summary>
    protected override bool IsMyTurn() => licenseFlagFront.isShowEffect;

    protected override void ShowSeconds(int seconds)
    {
        countdown.Object.SetActive(true);
        countdown.SetFont(seconds <= Warning && IsMyTurn() ? "number_yellow_fnt" : "number_blue_fnt");
        // Two digits at least: 7 is shown as 07.
        countdown.SetText(seconds.ToString("00"));
        ResetPoint();
    }

    protected override void HideSeconds() => countdown.Clear();

    public override void ShowWallCount(int? count) => wallCount.Value = count == null ? "" : $"余 {count}";

    protected override void ShowTurn(Direction direction)
    {
        ResetPoint();
        licenseFlag.SetActive(true);
        ShowFlag(direction);
        base.ShowTurn(direction);
    }

    public override void OnlyShowWind()
    {
        base.OnlyShowWind();
        ShowFlag(Direction.Unknown);
        licenseFlag.SetActive(false);
        windInfo.SetActive(true);
        HideSeconds();
    }

    public override void ResetDashboard()
    {
        base.ResetDashboard();
        windInfo.SetActive(false);
    }

    public override void UpdateWindInfo()
    {
        windInfo.SetActive(true);
        licenseFlag.SetActive(true);
        ResetPoint();
        if (Model is not { partnerList: { } players } table)
            return;
        // Hidden first, so a seat without a player or with an unknown wind shows no icon from an
        // earlier call.
        ResetWindIcon();
        foreach (var player in players)
        {
            var seat = table.GetPlayerRelativeDirection(player.Uid);
            if (GetWindIcon(seat) is not { } icon || GetLicenseFlag(seat) is not { } flag)
                continue;
            // A DoorWind of 1 gives "east"; 0 or 5 gives an empty name, and the seat is skipped
            // with its flag picture unchanged.
            if (GetWindSource(player.DoorWind, false) is not { Length: > 0 } wind)
                continue;
            icon.Object.SetActive(true);
            icon.Sprite = wind;
            flag.setWind(GetWindSource(player.DoorWind, true));
        }
    }

    void ResetWindIcon()
    {
        foreach (var seat in GameUtils.GetDirectionArray())
            GetWindIcon(seat)?.Object.SetActive(false);
    }

    protected override void PlayDiceEffect()
    {
        App.AudioManager.PlaySound(AudioPath.Points);
        // On this server type only the sound is played; countdown and dice stay as they are.
        if (App.ConnManager.GetCurServerType() == ServerType.Level)
            return;
        ResetPoint();
        countdown.Clear();
        Overlay?.dice.RollDice(ShowDiceInfo);
    }

    void ShowDiceInfo()
    {
        // The roll ends later, when this object may already be destroyed.
        if (!Object.IsAlive())
            return;
        countdown.Clear(); // the dice lie where its digits stand
        Show(diceLeft, diceInfo?.Point1);
        Show(diceRight, diceInfo?.Point2);
        if (lastDealerUid == 0)
            Overlay?.dealer.FlyToDealer(dealerUid, 0);

        static void Show(Image die, int? points)
        {
            // A missing or out-of-range number, null included, leaves the die hidden, as
            // ResetPoint left it before the roll.
            if (points is not (>= 1 and <= 6))
                return;
            die.Sprite = $"dice_{points}";
            die.Object.SetActive(true);
        }
    }

    /// <summary>
    /// Lights the flag of one seat and turns the others off; OnlyShowWind passes Unknown to light
    /// none.
    /// </summary>
    void ShowFlag(Direction seat)
    {
        foreach (var other in GameUtils.GetDirectionArray())
            GetLicenseFlag(other)?.Show(other == seat);
    }

    void ResetPoint()
    {
        diceLeft.Object.SetActive(false);
        diceRight.Object.SetActive(false);
    }
}
