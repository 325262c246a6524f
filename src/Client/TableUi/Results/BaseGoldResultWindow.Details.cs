using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// One player's payment lines and hand: at first the local player's, or after a loss the winner's. A press on a row shows that
/// player's instead.
/// </summary>
public abstract partial class BaseGoldResultWindow
{
    /// <summary>A tile's size, the gap between two, the one between melds, and the width into which the whole hand must fit.</summary>
    const float TileWidth = 50,
        TileHeight = 75,
        Gap = 2,
        Apart = 10,
        HandWidth = 800;

    /// <summary>The mark of a winning tile stands above it, and a kong's fourth tile a little above the middle one.</summary>
    const float HuFlagLift = 2,
        HuFlagGap = 5,
        FourthTileLift = 12;
    const string FactorColour = "#9E2A1C";

    public SceneObject[] detailPanels = new SceneObject[5];
    public Transform[] contentTfs = new Transform[5];
    public Text detailTitle = null!,
        emptyText = null!,
        handOwner = null!,
        patternText = null!,
        stakeText = null!;
    public BillView bill = null!;
    public Transform handTiles = null!;
    public Template lineTemplate = null!;

    readonly HashSet<Direction> hasUpdateDetail = [];
    Direction shown;

    /// <summary>
    /// The seat whose details show first: after a loss the winner, though somebody's kongs may have earned more; else the local player.
    /// </summary>
    protected virtual Direction FirstShown(CoinShare own) =>
        own.Coins <= 0
        && round.Shares.Where(share => share.Wins.Count > 0 || share.Coins > 0).MaxBy(share => (share.Wins.Count > 0, share.Coins))
            is { } winner
        && Model?.GetPlayerRelativeDirection(winner.Uid) is { } seat
        && seat != Direction.Unknown
            ? seat
            : Direction.Front;

    /// <summary>Shows a player's detail lines, or returns from them to the local player's.</summary>
    protected virtual void ShowPopDetail(Direction direction)
    {
        if (direction == shown)
        {
            if (direction != Direction.Front)
                CloseAllDetail();
            return;
        }
        ShowDetail(direction);
        OnDetailOpened(direction);
    }

    /// <summary>The player has opened a seat's lines by a press on its row.</summary>
    protected virtual void OnDetailOpened(Direction direction) { }

    protected void CloseAllDetail() => ShowDetail(Direction.Front);

    void ShowDetail(Direction direction)
    {
        if (
            Model?.GetPartnerInfoByDirection(direction) is not { } player
            || round.Shares.FirstOrDefault(share => share.Uid == player.Uid) is not { } share
        )
            return;
        shown = direction;
        var slot = SlotOf(direction);
        UpdateDetail(direction, share);
        for (var i = 0; i < rows.Length; i++)
        {
            detailPanels[i].SetActive(i == slot);
            rows[i].SetOpen(i == slot);
        }
        detailTitle.Value = GameUtils.SeatName(player.Uid) + "明细" + (direction == Direction.Front ? "" : $" · {player.Nickname}");
        emptyText.Object.SetActive(contentTfs[slot].ChildCount == 0);
        emptyText.Value = round.EndType == EndType.WallEmpty ? "这局握手言和，再来一局吧" : "本局没有输赢明细";
        handOwner.Value = player.Nickname;
        var sum = CoinBill.Of(round, share);
        bill.Object.SetActive(contentTfs[slot].ChildCount > 0 || share.Coins != 0);
        bill.Show(sum);
        ShowMultiple(share);
        patternText.Value = Patterns(share);
        var fee = Room is { } room ? NewHallMainItemBg.FeeWords(room) : "";
        stakeText.Value = $"底分 {App.StringUtils.ConvertToChineseUnit(round.Stake)}" + (fee == "" ? "" : $" · {fee}（已扣）");
        DrawHand(share);
    }

    /// <summary>The large multiple beside the hand.</summary>
    protected abstract void ShowMultiple(CoinShare share);

    /// <summary>A multiple with its sign and all its digits: +4倍, -8倍.</summary>
    public static string FanCal(int n) => $"{(n >= 0 ? "+" : "")}{n}倍";

    bool CheckNeedUpdateDetail(Direction direction) => !hasUpdateDetail.Contains(direction);

    /// <summary>Draws a seat's lines, once for each opening of the window.</summary>
    void UpdateDetail(Direction direction, CoinShare share)
    {
        if (!CheckNeedUpdateDetail(direction))
            return;
        hasUpdateDetail.Add(direction);
        var content = contentTfs[SlotOf(direction)];
        App.DisplayUtils.RemoveAllChild(content);
        if (share.Guangdong is { } guangdong)
            DrawDetailList(content, guangdong);
        else if (share.Sichuan is { } sichuan)
            DrawSCMJDetailList(content, sichuan);
    }

    void DrawDetailList(Transform content, Bean_Desk_ResultItemInfo result)
    {
        foreach (var line in CoinRound.GuangdongLines(round.Guangdong!, result))
            lineTemplate.Instantiate<ResultFanItemRender>(content).SetValue(line.key, line.value);
    }

    void DrawSCMJDetailList(Transform content, Bean_Desk_SCMJ_ResultItemInfo result)
    {
        foreach (var line in SichuanLines(result))
            lineTemplate.Instantiate<ResultFanItemRender>(content).SetValue(line.Words, line.Multiple, line.Notes);
    }

    protected virtual List<ResultLine> SichuanLines(Bean_Desk_SCMJ_ResultItemInfo result) =>
        ScmjScoreLines.Apart(result, result.Uid, category);

    /// <summary>The hand's patterns. They are factors of one payment, so they are shown with the tiles, not among the payments.</summary>
    string Patterns(CoinShare share)
    {
        if (share.Guangdong?.BaseMultiResult is { } worth)
            return Factor("胡牌基础倍数", App.StringUtils.ConvertToChineseUnit(worth.TotalBaseMulti, 0) + "倍")
                + "  =  "
                + string.Join("   ", GameUtils.ParseBaseMulti((int)round.EndType, worth).Select(line => Factor(line.key, line.value)));
        var wins = share.Sichuan?.ResultPointInfo.Where(line => line is { FanNum: > 0, MutiInfo: not null }).ToArray() ?? [];
        if (wins.Length == 0)
            return share.Wins.Count == 0 ? "本局未胡牌" : "";
        var best = wins.Max(line => line.MutiInfo.TotalBaseMulti);
        return Factor("本局胡牌", $"{wins.Length}次") + "   " + Factor("最大番型", App.StringUtils.ConvertToChineseUnit(best, 0) + "倍");

        static string Factor(string words, string value) => $"{words} <color={FactorColour}>{value}</color>";
    }

    // ---- tiles ----

    /// <summary>Draws the player's melds and hand, with the winning tiles set apart.</summary>
    void DrawHand(CoinShare share)
    {
        App.DisplayUtils.RemoveAllChild(handTiles);
        var melds = round.Melds.TryGetValue(share.Uid, out var laid) ? laid.FuuroCardInfo : [];
        var taken = share.Wins.Select(tile => tile.Sid).ToHashSet();
        var hand = round.Hands.TryGetValue(share.Uid, out var line)
            ? line.HandCardMap.Values.Where(tile => !taken.Contains(tile.Sid)).OrderBy(tile => tile.Cid).ToArray()
            : [];
        // In games that continue after a win, a player may win on the same kind many times.
        var wins = share.Wins.GroupBy(tile => tile.Cid).ToArray();
        var count = melds.Sum(meld => Math.Min(3, meld.CardList.Count)) + hand.Length + wins.Length;
        var width = count * (TileWidth + Gap) + (melds.Count + 1) * (Apart + Gap);
        var size = MathF.Min(1, HandWidth / width);
        foreach (var meld in melds)
        {
            var tiles = meld.CardList.OrderBy(tile => tile.Cid).ToArray();
            var hidden = meld.Type == (int)FuuroType.AnKong;
            // Of a concealed kong only the middle shows its face.
            for (var i = 0; i < Math.Min(3, tiles.Length); i++)
                Lay(tiles[i].Cid, hidden && i != 1);
            // A kong's fourth tile lies on top of the middle one.
            if (tiles.Length > 3)
                OnTop(tiles[3].Cid);
            Space();
        }
        foreach (var tile in hand)
            Lay(tile.Cid);
        if (wins.Length > 0)
            Space();
        foreach (var kind in wins)
            Lay(kind.Key, won: kind.Count());

        void Lay(int cid, bool back = false, int won = 0)
        {
            var made = Templates.Instantiate<BaseOpenCard>("parts/open-card", handTiles);
            made.Transform.Width = TileWidth * size;
            made.Transform.Height = TileHeight * size;
            made.SetHu(won > 0);
            made.SetHuNum(won > 1 ? won : 0);
            made.SetCardInfo(new() { Cid = cid });
            foreach (var mark in (Transform?[])[made.ghostFlag?.Transform, made.huFlag?.Transform, made.huGroup?.Transform])
                if (mark != null)
                    mark.LocalScale = new(size, size, 1);
            // Above the tile, where it hides no numeral, and behind the mark of a wild tile.
            if (made.huFlag is { } flag)
                App.DisplayUtils.SetLocalPosY(flag.Transform, (TileHeight / 2 + HuFlagLift) * size + HuFlagGap);
            made.ghostFlag?.Transform.SetAsLast();
            if (back)
                made.tile.Sprite = "tile-back";
        }

        void OnTop(int cid)
        {
            var middle = handTiles.Child(handTiles.ChildCount - 2); // of the three that were laid last
            var top = new SceneObject("Fourth", middle).AddComponent<Image>();
            top.TakesPresses = false;
            top.Sprite = ShowCardItem.FaceOf(cid);
            top.Transform.Width = TileWidth * size;
            top.Transform.Height = TileHeight * size;
            top.Transform.LocalPosition = new(0, FourthTileLift * size, 0);
        }

        void Space() => new SceneObject("Space", handTiles).Transform.Width = Apart * size;
    }
}
