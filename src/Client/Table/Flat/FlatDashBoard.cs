using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The dashboard of the flat table: winds, turn flags, countdown and dice as pictures.</summary>
public sealed class FlatDashBoard : DashBoard
{
    static readonly string[] winds = ["east", "south", "west", "north"];

    public ArtNumber countdown = null!;
    public Text wallCount = null!;
    public SceneObject windInfo = null!;

    /// <summary>By seat: Front, Right, Top, Left.</summary>
    public Image[] windIcons = null!;
    public LicenceFlag[] licenseFlags = null!;
    public Image diceLeft = null!,
        diceRight = null!;

    /// <summary>The dice while they roll.</summary>
    public FrameAnimation Shaizi = null!;

    protected override void OnCreate()
    {
        Shaizi.spriteList = [.. "1536241635246".Select(points => $"dice_{points}")];
        Shaizi.onCompleteEvent.AddListener(ShowDiceInfo);
        ResetDashboard();
    }

    protected override bool IsMyTurn() => licenseFlags[0].isShowEffect;

    protected override void ShowSeconds(int seconds)
    {
        countdown.Object.SetActive(true);
        countdown.SetFont(seconds <= Warning && IsMyTurn() ? "number_yellow_fnt" : "number_blue_fnt");
        countdown.SetText(seconds.ToString("00"));
        ResetPoint();
    }

    public override void ShowWallCount(int? count) => wallCount.Value = count == null ? "" : $"余 {count}";

    protected override void ShowTurn(Direction direction)
    {
        ResetPoint();
        ShowFlag(direction);
        base.ShowTurn(direction);
    }

    public override void OnlyShowWind()
    {
        base.OnlyShowWind();
        ShowFlag(Direction.Unknown);
        windInfo.SetActive(true);
        countdown.Clear();
    }

    public override void ResetDashboard()
    {
        base.ResetDashboard();
        windInfo.SetActive(false);
    }

    public override void UpdateWindInfo()
    {
        windInfo.SetActive(true);
        ResetPoint();
        if (Model is not { partnerList: { } players } table)
            return;
        foreach (var icon in windIcons)
            icon.Object.SetActive(false);
        foreach (var player in players)
        {
            var seat = (int)table.GetPlayerRelativeDirection(player.Uid) - 1;
            if (seat < 0 || winds.ElementAtOrDefault(player.DoorWind - 1) is not { } wind)
                continue;
            windIcons[seat].Object.SetActive(true);
            windIcons[seat].Sprite = wind;
            licenseFlags[seat].setWind(wind + "_white");
        }
    }

    protected override void PlayDiceEffect()
    {
        App.AudioManager.PlaySound(AudioPath.Points);
        if (App.ConnManager.GetCurServerType() == ServerType.Level)
            return;
        ResetPoint();
        countdown.Clear();
        Shaizi.Object.SetActive(true);
        Shaizi.Play(0, 1);
    }

    void ShowDiceInfo()
    {
        Shaizi.Object.SetActive(false);
        Show(diceLeft, diceInfo?.Point1);
        Show(diceRight, diceInfo?.Point2);
        if (lastDealerUid == 0)
            Overlay?.PlayFirstInEffect(dealerUid, 0);

        static void Show(Image die, int? points)
        {
            if (points is not (>= 1 and <= 6))
                return;
            die.Sprite = $"dice_{points}";
            die.Object.SetActive(true);
        }
    }

    void ShowFlag(Direction seat)
    {
        for (var i = 0; i < licenseFlags.Length; i++)
            licenseFlags[i].Show(i + 1 == (int)seat);
    }

    void ResetPoint()
    {
        diceLeft.Object.SetActive(false);
        diceRight.Object.SetActive(false);
    }
}
