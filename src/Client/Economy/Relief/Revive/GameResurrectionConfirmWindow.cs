namespace Lumora.Client.Economy;

/// <summary>Shows a broke player their hand and what it could still win, and asks whether to give up.</summary>
public sealed class GameResurrectionConfirmWindow : BaseWindow
{
    // Where the first tile and the first meld stand, and their distances.
    const int FirstTile = 26,
        TileStep = 50,
        FirstMeld = 46,
        MeldStep = 170;

    /// <summary>Waits are listed by the tile that is discarded for them; this stands for those of the hand as it is.</summary>
    const int NoDiscard = 0;

    public Text Tip = null!;
    public Transform CardGroup = null!;
    public Template frontOpenHandCardItemPrefab = null!,
        frontFuuroItemPrefab = null!;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        if (TableNow.Overlay is { readyHandButton: { Ting.ActiveSelf: true, lastTingInfo: { } ting } })
            Tip.Value = Question(ting, (GameType)(TableNow.Model?.homeInfo?.Category ?? 0), TableNow.Room?.basePoint ?? 0);
        else
            Tip.Value = "确定放弃痛打对手的机会吗？";
        UpdateCard();
    }

    /// <summary>The question for a ready hand: the total of its wins in games with repeated wins, else its best win.</summary>
    public static string Question(Bean_Desk_HandCardTingInfo ting, GameType game, long basePoint)
    {
        var anyTile = ting.TingAllInfoMap.GetValueOrDefault(NoDiscard)?.MaxMulti ?? 0;
        var waits = CardTingInfo.Sort(ting.TingListMap.GetValueOrDefault(NoDiscard)?.BeanCardTingInfo ?? [], GameUtils.IsCrazyMjType(game));
        var amount =
            game == GameType.TypeXueLiuChengHe || GameUtils.IsCrazyMjType(game)
                ? Format(anyTile + waits.Sum(wait => (decimal)wait.Multi * wait.RemainCount))
            : game == GameType.TypeXueZhanDaoDi ? Format(waits.Select(wait => wait.Multi).DefaultIfEmpty(anyTile).Max())
            : "";
        return $"您确定放弃赢取{Highlighted(amount)}{TicketOffer.Name(GameUtils.IsBeanType(game))}的机会吗？";

        string Format(decimal multi) => App.StringUtils.ConvertToChineseUnit(basePoint * multi);
    }

    void UpdateCard()
    {
        if (TableNow.View is { } view)
            ShowHand(
                SeenTiles.OwnHand(view),
                [
                    .. view.fuuroViewMap.GetValueOrDefault(Direction.Front)
                        ?.FuuroList.Select(meld => meld.fuuroInfo)
                        .OfType<Bean_Card_FuuroCardInfo>()
                        ?? [],
                ]
            );
    }

    /// <summary>Wild tiles first, the missing suit last, then the melds.</summary>
    internal void ShowHand(IEnumerable<Bean_Card_HandCardInfo> hand, IReadOnlyList<Bean_Card_FuuroCardInfo> melds)
    {
        App.DisplayUtils.RemoveAllChild(CardGroup);
        var missing = TableNow.Model?.GetPartnerInfo(GameContext.Uid)?.ShortCard ?? 0;
        var wild = TableNow.Model?.wallInfo?.GhostList ?? [];
        var tiles = hand.OrderBy(tile => missing != 0 ? tile.Type == missing : !wild.Contains(tile.Cid)).ThenBy(tile => tile.Sid).ToList();
        foreach (var (i, tile) in tiles.Index())
        {
            var card = frontOpenHandCardItemPrefab.Instantiate<BaseOpenCard>(CardGroup);
            card.SetCardInfo(tile);
            card.Transform.LocalPosition = new(FirstTile + TileStep * i, 0, 0);
        }
        foreach (var (i, meld) in melds.Index())
        {
            var row = frontFuuroItemPrefab.Instantiate<BaseFuuroItem>(CardGroup);
            row.SetFuuroInfo(meld);
            row.Transform.LocalPosition = new(FirstMeld + TileStep * tiles.Count + MeldStep * i, 0, 0);
        }
        App.DisplayUtils.SetLocalPosX(CardGroup, -(MeldStep * melds.Count + TileStep * tiles.Count) / 2);
    }

    /// <summary>Gives up.</summary>
    public void OnColse()
    {
        GameResurrectionWindow.Concede();
        App.WindowManager.Close(WindowConst.GameResurrectionWindow);
        OnClickClose();
    }

    /// <summary>Back to the revive packs.</summary>
    public void OnOK() => OnClickClose();
}
