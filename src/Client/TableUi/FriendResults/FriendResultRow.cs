using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>One player's row in a friend room's round result: name, tiles, how the round ended for that player, and the score.</summary>
public sealed class FriendResultRow : BaseBehaviour
{
    const float FirstTileX = 32,
        MeldPitch = 155,
        TilePitch = 50,
        WinningTileGap = 10,
        TilesEnd = 898,
        ScoreX = 497,
        ScoreAboveBadge = 18,
        TilesY = -17,
        SmallTilesY = -22,
        SmallTiles = 0.84f;

    public IconBase imgAvatar = null!;
    public Text labName = null!,
        labDetail = null!,
        MaxWinFenTxts = null!;
    public ArtNumber labScore = null!;
    public Transform cards = null!;
    public Image winBg = null!,
        endBg = null!,
        endIcon = null!;
    public SceneObject dealerIcon = null!,
        MaxWinFenBgs = null!;
    public Template meldTemplate = null!,
        tileTemplate = null!;

    float nextX;

    public Bean_Desk_PartnerInfo? Player { get; private set; }

    /// <summary>How the round went for the player.</summary>
    public string Detail
    {
        get => labDetail.Value;
        set
        {
            labDetail.Value = value;
            FitTiles();
        }
    }

    /// <summary>Shows the row without tiles, badge or details.</summary>
    public void Show(Bean_Desk_PartnerInfo player, long income, bool isWinner, bool isDealer)
    {
        Player = player;
        Object.SetActive(true);
        imgAvatar.SetData(player);
        dealerIcon.SetActive(isDealer);
        labName.Value = player.Nickname;
        labName.Colour = (isWinner ? Meaning.Gain : Meaning.Neutral).OnIvory();
        (winBg.Sprite, var font, var sign) = MeaningColours.MeaningOf(income) switch
        {
            Meaning.Gain => ("hy_jvsetiao", "result_win_num_", "+"),
            Meaning.Loss => ("result_bg_lose", "result_lose_num_", "-"),
            _ => ("result_bg_even", "result_even_num_", ""),
        };
        Detail = "";
        labScore.SetFont(font);
        labScore.SetText(sign + App.StringUtils.ConvertToChineseUnit(Math.Abs((decimal)income)));
        MaxWinFenBgs.SetActive(false);
        ShowBadge(null, false);
        App.DisplayUtils.RemoveAllChild(cards);
        nextX = FirstTileX;
    }

    public void ShowBadge(string? sprite, bool isWinner)
    {
        endBg.Object.SetActive(sprite != null);
        labScore.Transform.LocalPosition = new(ScoreX, sprite != null ? ScoreAboveBadge : 0, 0);
        if (sprite == null)
            return;
        endBg.Sprite = isWinner ? "bg_hf" : "bg_lf";
        endIcon.Sprite = sprite;
        endIcon.Transform.Width = endIcon.NaturalSize.X;
        endIcon.Transform.Height = endIcon.NaturalSize.Y;
    }

    public void ShowCap(int cap)
    {
        MaxWinFenBgs.SetActive(true);
        MaxWinFenTxts.Value = cap + "分封顶";
    }

    /// <param name="melds">The player's melds, if any.</param>
    /// <param name="robbedCid">The kind of the added kong that lost its fourth tile to a winner.</param>
    public void AddMelds(Push_Desk_PartnerFuuroInfo? melds, int robbedCid = 0)
    {
        foreach (var meld in melds?.FuuroCardInfo ?? [])
        {
            var item = Place<FrontFuuroItem>(meldTemplate, MeldPitch);
            item.SetFuuroInfo(meld, false, 0, true);
            if (meld.Type == (int)FuuroType.KaKong && meld.CardList.FirstOrDefault()?.Cid == robbedCid)
                item.HideKaKongCard();
        }
    }

    /// <summary>The concealed tiles, wild ones first, and apart from them each kind of tile that won.</summary>
    /// <param name="hand">The player's hand, if the server sent it.</param>
    /// <param name="won">The tiles won on.</param>
    public void AddHand(Bean_Card_HandCardLineInfo? hand, IReadOnlyList<Bean_Card_HandCardInfo> won)
    {
        var tiles = (hand?.HandCardMap ?? [])
            .Where(entry => won.All(tile => tile.Sid != entry.Value.Sid))
            .OrderByDescending(entry => ShowCardItem.IsWild(entry.Value.Cid))
            .ThenBy(entry => entry.Key);
        foreach (var (_, tile) in tiles)
            Place<BaseOpenCard>(tileTemplate, TilePitch).SetCardInfo(tile, true, 0);
        if (won.Count == 0)
            return;
        nextX += WinningTileGap;
        foreach (var kind in won.GroupBy(tile => tile.Cid))
        {
            var item = Place<BaseOpenCard>(tileTemplate, TilePitch);
            item.SetHu(won.Count == 1);
            item.SetHuNum(kind.Count() > 1 ? kind.Count() : 0);
            item.SetCardInfo(kind.Last(), true, 0);
        }
        FitTiles();
    }

    /// <summary>Tiles are smaller below a text of two lines, and where there are many. Without a text they stand in the row's middle.</summary>
    void FitTiles()
    {
        var twoLines = labDetail.Measure(float.MaxValue).X > labDetail.Transform.Width;
        var scale = MathF.Min(twoLines ? SmallTiles : 1, TilesEnd / MathF.Max(TilesEnd, nextX));
        cards.LocalScale = new(scale, scale, 1);
        App.DisplayUtils.SetLocalPosY(
            cards,
            Detail.Length == 0 ? 0
                : twoLines ? SmallTilesY
                : TilesY
        );
    }

    T Place<T>(Template template, float pitch)
        where T : Component
    {
        var item = template.Instantiate<T>(cards);
        item.Transform.LocalPosition = new Vector3(nextX, 0, 0);
        nextX += pitch;
        return item;
    }
}
