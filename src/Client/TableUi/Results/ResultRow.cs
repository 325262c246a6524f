using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>A player's line in the result of a coin round.</summary>
public sealed class ResultRow : BaseBehaviour
{
    /// <summary>The tall rows of a game for two have room for larger portraits.</summary>
    const float OfTwo = 1.1f,
        TallRow = 100;

    /// <summary>Scale of the local player's amount, which stands out.</summary>
    const float OwnSum = 1.2f;

    /// <summary>A name may reach up to the tiles in the middle, or without any up to the multiple.</summary>
    const float NameBesideTiles = 136,
        NameAlone = 246;

    /// <summary>The room for the tiles that a player won on, and what the number of further ones takes of it.</summary>
    const float WonWidth = 84,
        MoreWidth = 26;

    /// <summary>A won tile's usual width and its least, and the gap after it.</summary>
    const float TileWidth = 27,
        NarrowTile = 18,
        TileGap = 2;
    const float HorseWidth = 30,
        HorseGap = 4;

    /// <summary>How far the mark and the multiple move from the middle when the row has both.</summary>
    const float Stacked = 14;

    /// <summary>How far the amount moves up for the bonus below it.</summary>
    const float AboveBonus = 8;

    public Transform person = null!;
    public CanvasGroup outcome = null!;
    public Button bg = null!;
    public Image ownMark = null!,
        openMark = null!,
        dealerIcon = null!,
        brokenIcon = null!,
        endIcon = null!,
        coin = null!,
        detailArrow = null!;
    public IconBase avatar = null!;
    public Text labName = null!,
        fangwei = null!,
        endText = null!,
        labBeishu = null!,
        extraCoin = null!,
        wonWord = null!;

    /// <summary>Counts the wins whose tiles find no room.</summary>
    public Text wonMore = null!;

    /// <summary>The winning tiles, in games where several players can win.</summary>
    public SceneObject won = null!;
    public Transform wonTiles = null!,
        horseTiles = null!;

    public ArtNumber money = null!;
    public Template horseTemplate = null!,
        wonTemplate = null!;

    public UiEvent OnDetail { get; } = new();
    public UiEvent OnAvatar { get; } = new();

    public Bean_Desk_PartnerInfo? Player { get; private set; }

    void OnPress() => OnDetail.Invoke();

    void OnPressAvatar() => OnAvatar.Invoke();

    public void Show(Bean_Desk_PartnerInfo player, CoinShare share, CoinRound round, int category, RowLook look)
    {
        Player = player;
        var own = player.Uid == GameContext.Uid;
        bg.Sprite = look.Background;
        detailArrow.Sprite = look.Arrow;
        ownMark.Object.SetActive(own);
        avatar.SetData(player);
        person.LocalScale = Transform.Height > TallRow ? new(OfTwo, OfTwo, 1) : Vector3.One;
        labName.Value = player.Nickname;
        labName.Colour = look.NameColour;
        fangwei.Value = GameUtils.SeatName(player.Uid);
        fangwei.Colour = look.SeatColour;
        labBeishu.Colour = wonWord.Colour = wonMore.Colour = extraCoin.Colour = look.AccentColour;
        dealerIcon.Object.SetActive(share.Uid == round.DealerUid);
        brokenIcon.Object.SetActive(share.LoseOverHoldCoin);
        coin.Sprite = GameUtils.IsBeanType(category) ? "icon/bean" : "icon/coin";
        ShowMark(round.Mark(share));
        ShowWonTiles(share);
        ShowHorses(look.Horses);
        var tiles = won.ActiveSelf || look.Horses.Count > 0;
        labName.Transform.SizeDelta = labName.Transform.SizeDelta with { X = tiles ? NameBesideTiles : NameAlone };
        labBeishu.Value = look.Multiple;
        var both = endIcon.Object.ActiveSelf && labBeishu.Value.Length > 0;
        App.DisplayUtils.SetLocalPosY(endIcon.Transform, both ? Stacked : 0);
        App.DisplayUtils.SetLocalPosY(labBeishu.Transform, both ? -Stacked : 0);
        money.SetFont(look.Font);
        money.SetText(look.Amount);
        SumScale = MathF.Min(own ? OwnSum : 1, money.Transform.Width / MathF.Max(1, money.totalWidth));
        money.Transform.LocalScale = new(SumScale, SumScale, 1);
        ShowBonus(own ? share.extraCoin : 0);
        SetOpen(false);
    }

    /// <summary>The resting scale of the amount.</summary>
    public float SumScale { get; private set; } = 1;

    public void ShowBonus(long coins)
    {
        extraCoin.Object.SetActive(coins >= 1);
        extraCoin.Value = "额外奖励 +" + App.StringUtils.ConvertToChineseUnit(coins);
        App.DisplayUtils.SetLocalPosY(money.Transform, coins >= 1 ? AboveBonus : 0);
    }

    /// <summary>Each kind of tile that the player won on; of very many the last ones, after the number of the other wins.</summary>
    void ShowWonTiles(CoinShare share)
    {
        App.DisplayUtils.RemoveAllChild(wonTiles);
        won.SetActive(share.Wins.Count > 0 && !endIcon.Object.ActiveSelf);
        if (!won.ActiveSelf)
            return;
        var kinds = share.Wins.GroupBy(tile => tile.Cid).ToArray();
        var room = WonWidth;
        var tooMany = kinds.Length > MostTiles(room);
        wonMore.Object.SetActive(tooMany);
        if (tooMany)
        {
            room -= MoreWidth;
            var rest = kinds[..^MostTiles(room)];
            kinds = kinds[rest.Length..];
            wonMore.Value = $"+{rest.Sum(kind => kind.Count())}";
        }
        var width = MathF.Min(TileWidth, (room + TileGap) / kinds.Length - TileGap);
        foreach (var kind in kinds)
            wonTemplate.Instantiate<RowWonTile>(wonTiles).Show(kind.Key, kind.Count(), width);

        static int MostTiles(float room) => (int)((room + TileGap) / (NarrowTile + TileGap));
    }

    void ShowHorses(IReadOnlyList<(int Cid, bool? Won)> horses)
    {
        App.DisplayUtils.RemoveAllChild(horseTiles);
        foreach (var horse in horses)
        {
            var width = MathF.Min(HorseWidth, (horseTiles.Width + HorseGap) / horses.Count - HorseGap);
            horseTemplate.Instantiate<RowHorse>(horseTiles).Show(horse.Cid, horse.Won, width);
        }
    }

    /// <summary>The multiple as text, such as 赢12倍; nothing for a player who neither won nor lost.</summary>
    public static string Times(int fan) =>
        fan == 0 ? "" : (fan < 0 ? "输" : "赢") + App.StringUtils.ConvertToChineseUnit(Math.Abs((long)fan), 0) + "倍";

    void ShowMark((string Words, bool Glad)? mark)
    {
        endIcon.Object.SetActive(mark != null);
        if (mark is not var (words, glad))
            return;
        endText.Value = words;
        endIcon.Sprite = glad ? "tag" : "tag-jade";
    }

    /// <summary>Marks this row as the one whose detail lines are shown.</summary>
    public void SetOpen(bool open)
    {
        openMark.Object.SetActive(open);
        detailArrow.Transform.LocalRotation = new(0, 0, open ? 180 : 0);
    }
}
