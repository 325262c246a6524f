/*
 * Builds rows of tiles from the room's configuration on the first Open, then gives each cell the
 * number of copies in play minus those SeenTiles counts at the table. AddGroup records the copies
 * per tile in cardTypeMaxCountDic, which UpdateRecord reads for every cell, so cells must be
 * created through it. Two messages trigger a recount; before the rows exist it changes nothing.
 */
namespace Lumora.Client.TableUi;

/// <summary>The tile counter: how many tiles of each kind the player has not seen yet. Play goes on while it is open.</summary>
public sealed class CardRecordWindow : BaseWindow
{
    const int RowHeight = 100,
        Margins = 22;

    /// <summary>How many wild red dragons there are where the room's rules don't say.</summary>
    const int WildDragons = 6;

    /// <summary>Seconds within which the tiles of a turn have come to rest.</summary>
    const float SettleTime = 0.7f;

    public Transform RootContent = null!,
        sheet = null!;
    public Template rowTemplate = null!,
        cellTemplate = null!;

    readonly Dictionary<RecordCardType, CardRecordListRender> dic = [];
    readonly Dictionary<int, int> cardTypeMaxCountDic = [];

    public override void InitUI()
    {
        base.InitUI();
        Listen(SocketMsg.SocketLicenceChange, OnLiuShuiInfoInsertedToModelList);
        Listen(EventConst.UpdateCardRecordView, OnLiuShuiInfoInsertedToModelList);
    }

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        if (dic.Count == 0)
            InitCardRecordWindow();
        UpdateRecord();
        Statistic.ItemShown(CardRecordButton.HasDayCard ? CardRecordButton.DayCard : CardRecordButton.UseCard);
    }

    void InitCardRecordWindow()
    {
        var room = TableNow.Model?.homeInfo;
        var config = Json.Parse(room?.HomeConfig);
        var flowers = config.Int("flowerCount");
        var game = (GameType)(room?.Category ?? 0);
        var wildDragons = GameUtils.IsHongZhongXueLiuType(game);
        if (config.Bool("hasPin"))
            AddGroup("PinGroup", RecordCardType.CARD_TYPE_PIN, TileKind.Dots);
        if (config.Bool("hasMan"))
            AddGroup("ManGroup", RecordCardType.CARD_TYPE_MAN, TileKind.Characters);
        if (config.Bool("hasSou"))
            AddGroup("SouGroup", RecordCardType.CARD_TYPE_SOU, TileKind.Bamboo);
        // These games use flowerCount as the number of red dragons: 8 gives eight, 0 falls back to
        // WildDragons, 6. The flower row below is therefore skipped for them.
        if (wildDragons)
            AddGroup("HonorsGroup", RecordCardType.CARD_TYPE_LAI, [TileKind.RedDragon], flowers > 0 ? flowers : WildDragons);
        else if (game == GameType.TypeHZTuiDaoHu)
            AddGroup("HonorsGroup", RecordCardType.CARD_TYPE_HONORS, [TileKind.RedDragon]);
        else if (config.Bool("hasHonors"))
            AddGroup("HonorsGroup", RecordCardType.CARD_TYPE_HONORS, TileKind.Honours);
        // Flowers are single tiles with consecutive numbers: a count of 8 gives eight cells from
        // FirstFlower on, one copy each.
        if (!wildDragons && flowers > 0)
            AddGroup("FlowerGroup", RecordCardType.CARD_TYPE_FLOWER, Enumerable.Range(TileKind.FirstFlower, flowers), 1);
        // Without the full suit, some rooms still get a row with its first and last tile. The
        // hasMan test keeps this from adding a second row under the same key.
        if (!config.Bool("hasMan") && GameUtils.IsWuXianHuType((int)game) && SpecialConfigMgr.Instance.GetYijiuwan(game))
            AddGroup("ManGroup", RecordCardType.CARD_TYPE_MAN, [TileKind.Characters[0], TileKind.Characters[^1]]);
        // Four rows give 22 + 400 = 422.
        sheet.Height = Margins + RowHeight * dic.Count;
    }

    void AddGroup(string name, RecordCardType type, IEnumerable<int> kinds, int copies = 4)
    {
        var row = dic[type] = rowTemplate.Instantiate<CardRecordListRender>(RootContent);
        row.Object.Name = name;
        row.cardType = type;
        // The row is already in dic, so the first one gets 1; Refresh shows the background on odd
        // rows.
        row.CurrentIndex = dic.Count;
        foreach (var cid in kinds)
        {
            var cell = cellTemplate.Instantiate<JiPaiQiCard>(row.rootTransform);
            cell.Cid = cid;
            row.GetCardList().Add(cell);
            cardTypeMaxCountDic[cid] = copies;
        }
    }

    /// <summary>Counts now, and once more when the tiles of this turn lie still.</summary>
    void OnLiuShuiInfoInsertedToModelList(object? body)
    {
        UpdateRecord();
        InvokeLater(UpdateRecord, SettleTime);
    }

    void UpdateRecord()
    {
        var seen = TableNow.View is { } view ? SeenTiles.Count(view) : [];
        foreach (var row in dic.Values)
        {
            // With 4 copies and 3 seen, 1 is left; the setter of Num stops at 0. Without a table
            // view nothing counts as seen.
            foreach (var cell in row.GetCardList())
                cell.Num = cardTypeMaxCountDic[cell.Cid] - seen.GetValueOrDefault(cell.Cid);
            // Comes after the cells, because it adds up their numbers.
            row.Refresh();
        }
    }
}
