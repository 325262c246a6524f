namespace Lumora.Client.TableUi;

/// <summary>The ready-hand panel with the paid check: one card shows how many of the awaited tiles are really left in the wall.</summary>
public sealed class CardTingPanelNew : CardTingPanel
{
    /// <summary>The item that pays for a check.</summary>
    public const int CheckCard = 130005;

    public SceneObject UseBtn = null!,
        usedObject = null!,
        Triangle = null!;
    public Text ownNum = null!;
    public ChaTingCardUseBtn chaTingBtn = null!;

    /// <summary>The hands with a pending request, oldest first; an answer does not identify its hand.</summary>
    readonly Queue<string> asked = [];
    (string Key, Res_ChaTing Answer)? cacheChaTingInfo;

    /// <summary>The tile that leaves the hand to make it the waiting one; 0 for none.</summary>
    int outCid;
    string shownKey = "";

    protected override float CheckHeight => 154;

    protected override void OnCreate()
    {
        base.OnCreate();
        Listen(SocketMsg.ResChaTing, OnChaTingReqBack);
        Listen(SocketMsg.SocketPutdown, _ => CountAgain());
        // The same answer puts a bought card into the bag, perhaps after this.
        Listen(SocketMsg.ResExchangeMoreItem, _ => TimerManager.Instance.doOnce(1, RefreshOwnNumber));
    }

    protected override void OnDisable() => HideDescButtonClick();

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        RefreshOwnNumber();
    }

    protected override void ClearInner()
    {
        base.ClearInner();
        cacheChaTingInfo = null;
        asked.Clear();
    }

    public override void ShowTingInfo(int cid, bool isByTips)
    {
        base.ShowTingInfo(cid, isByTips);
        outCid = cid;
        shownKey = GetCardKeys(SeenTiles.OwnHand(TableNow.View), ref outCid);
        var paid = IsShowingTiles && chaTingKeys.Contains(shownKey);
        ShowUsed(paid);
        if (!paid)
            return;
        UpdateChaTingInfo();
        Ask(spendsCard: false);
    }

    /// <summary>
    /// A key for a waiting hand: its sorted tiles. If the hand has an extra tile and no discard is given, the last drawn tile is left
    /// out.
    /// </summary>
    /// <param name="hand">The hand.</param>
    /// <param name="outCid">The discard, or 0. Afterwards the kind of tile that was left out.</param>
    public static string GetCardKeys(IEnumerable<Bean_Card_HandCardInfo> hand, ref int outCid)
    {
        var tiles = hand.ToList();
        if (HandSize.HasExtraTile(tiles.Count) && outCid == 0)
            outCid = tiles.Where(tile => tile.Wid > 0).MaxBy(tile => tile.Wid)?.Cid ?? 0;
        var kinds = tiles.Select(tile => tile.Cid).Order().ToList();
        kinds.Remove(outCid);
        return string.Concat(kinds.Select(kind => $"_{kind}"));
    }

    public void UseCardButtonClick()
    {
        if (App.BagManager.GetItemNum(CheckCard) < 1)
        {
            GameUtils.OpenShopBuy(CheckCard, 1, ShopBuyWindow.FromReadyHandPanel);
            return;
        }
        chaTingKeys.Add(shownKey);
        // No second press until the answer has come.
        chaTingBtn.SetButtonState(false);
        Ask(spendsCard: true);
    }

    /// <summary>Before each discard a tile has left the wall, of which the other players' hands tell nothing.</summary>
    void CountAgain()
    {
        if (Object.Active && usedObject.ActiveSelf)
            Ask(spendsCard: false);
    }

    /// <param name="spendsCard">Pays for the hand; otherwise it has been paid for.</param>
    void Ask(bool spendsCard)
    {
        if (TableNow.Model?.deskInfo is not { } desk || !spendsCard && asked.Contains(shownKey))
            return;
        asked.Enqueue(shownKey);
        MahjongSocketCmd.ChaTing(desk.HomeId, shownKey, spendsCard ? 1 : 0, outCid);
    }

    void OnChaTingReqBack(object? body)
    {
        var answer = (body as PbMessage)?.ResChaTing;
        if (answer is { Ret: 0 })
        {
            App.BagManager.SetItem(answer.Item);
            RefreshOwnNumber();
            Statistic.ItemShown(CheckCard);
        }
        if (!asked.TryDequeue(out var key))
            return;
        if (answer is { Ret: 0 })
        {
            cacheChaTingInfo = (key, answer);
            UpdateChaTingInfo();
            return;
        }
        chaTingKeys.Remove(key);
        if (key == shownKey)
            ShowUsed(false);
    }

    /// <summary>Draws the held answer, if it is about the shown hand.</summary>
    void UpdateChaTingInfo()
    {
        if (cacheChaTingInfo is not var (key, answer) || key != shownKey)
            return;
        var flowers = answer.TingCards.Where(count => CardTingInfo.IsHuaCard(count.Key)).Sum(count => count.Value);
        UpdateCardsCount(cid => CardTingInfo.IsHuaCard(cid) && GameUtils.IsCrazyMj() ? flowers : answer.TingCards.GetValueOrDefault(cid));
        ShowUsed(true);
    }

    void ShowUsed(bool used)
    {
        chaTingBtn.SetButtonState(!used);
        UseBtn.SetActive(!used);
        usedObject.SetActive(used);
    }

    void RefreshOwnNumber() => ownNum.Value = $"拥有：{App.BagManager.GetItemNum(CheckCard)}";

    public void DescButtonClick() => Triangle.SetActive(true);

    public void HideDescButtonClick() => Triangle.SetActive(false);
}
