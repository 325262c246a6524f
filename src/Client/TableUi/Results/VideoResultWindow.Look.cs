namespace Lumora.Client.TableUi;

// White names on dark rows: amber for players who did not lose, blue for those who did.
public abstract partial class VideoResultWindow
{
    public Image winTxtImg = null!,
        fanTxtImg = null!;
    public ArtNumber fanLab = null!;

    /// <summary>Whether the rows of other winners say how many times they won.</summary>
    protected virtual bool ShowsOtherMultiples => true;

    protected virtual string OutcomeWord(bool lost) => lost ? "zj_shu" : "zj_ying";

    /// <summary>The local player had something to pay in the sure-win room, and the house paid it.</summary>
    bool IsSpared(CoinShare share) => isBaoying && share == round.Own && share.Coins == 0 && round.Lines(share, category).Count > 0;

    /// <summary>In the sure-win room a discarder has lost though he paid nothing; in 推倒胡 only a robbed kong ends that way.</summary>
    bool IsSparedDiscarder(CoinShare share) =>
        isBaoying && share.Coins == 0 && category != (int)GameType.TypeTuiDaoHu && round.DiscardedWinningTile(share);

    protected override void ShowMultiple(CoinShare share)
    {
        var spared = IsSpared(share);
        var lost = spared || share.FanNum < 0;
        winTxtImg.Sprite = OutcomeWord(lost);
        winTxtImg.SetNativeSize();
        fanLab.SetFont(lost ? "zj_result_fan_lose_fnt" : "zj_result_fan_win_fnt");
        fanLab.SetText(spared ? "0" : Math.Abs((long)share.FanNum).ToString());
        fanLab.Transform.Width = fanLab.totalWidth;
        fanTxtImg.Sprite = lost ? "lanbei" : "huangbei";
        // A long number shrinks, so that it stays clear of the tiles.
        var line = fanLab.Transform.Parent!;
        var scale = MathF.Min(1, line.Width / (winTxtImg.Transform.Width + fanLab.totalWidth + fanTxtImg.Transform.Width));
        line.LocalScale = new(scale, scale, 1);
    }

    protected override RowLook LookOf(CoinShare share, bool own)
    {
        var lost = share.Coins < 0 || (own ? IsSpared(share) : IsSparedDiscarder(share));
        var (background, font) = (own, lost) switch
        {
            (true, true) => ("dadiban02", "zj_result_coin_b_lose_fnt"),
            (true, false) => ("dadiban01", "zj_result_coin_b_win_fnt"),
            (false, true) => ("dadikuang-lan", "zj_result_coin_s_lose_fnt"),
            (false, false) => ("dadikuang-huang", "zj_result_coin_s_win_fnt"),
        };
        var amount = (lost ? "-" : "+") + App.StringUtils.ConvertToChineseUnit(Math.Abs(share.Coins));
        var hasMultiple = !own && ShowsOtherMultiples && share is { Coins: > 0, Guangdong.BaseMultiResult: not null };
        return new(background, font, amount, hasMultiple ? $"赢{share.FanNum}倍" : "")
        {
            NameColour = Colour.White,
            SeatColour = Palette.Get("ivory-100"),
            AccentColour = Palette.Get("gold-200"),
            Arrow = "icon/arrow-right@light",
            Horses = HorsesOf(share.Uid),
        };
    }

    /// <summary>A player's horses, marked where they concern the local player. Birds are counted in the lines instead.</summary>
    List<(int, bool?)> HorsesOf(long owner) =>
        GameUtils.HasBirds(category) || round.Guangdong?.HorseInfo.GetValueOrDefault(owner) is not { } horses
            ? []
            : [.. horses.HorseList.Select(horse => (horse.Cid, round.Own!.PaymentFor(owner, horse.Cid)?.Win))];
}
