using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// The ready-hand panel: the winning tiles after a given discard (or of the current hand, for tile 0), with their remaining counts
/// and values. The server supplies the data; the panel sorts and sums it.
/// </summary>
public class CardTingPanel : BaseView, IDismissible
{
    const float LeftWidth = 176,
        CellWidth = 100,
        CellHeight = 172,
        Margin = 20,
        CountHeight = 126,
        ProfitHeight = 150,
        SumsHeight = 212;

    /// <summary>Its lower edge above the screen's, and how far it moves right for the badge of the missing suit.</summary>
    const float AboveHand = 188,
        SuitBadge = 44;
    const int LeastColumns = 2,
        CardsInRow = 3,
        MostRows = 4;

    /// <summary>The background; it blocks presses from reaching the hand below.</summary>
    public SceneObject? bg1;
    public Transform leftGroup = null!,
        rightGroup = null!,
        ScrollView = null!,
        parentTransForm = null!;
    public Grid grid = null!;
    public Template cellTemplate = null!;

    /// <summary>Count of winning tiles left; a hand that wins with any tile has no number.</summary>
    public SceneObject Normal = null!,
        HuImg = null!;
    public Text HuCount = null!;

    /// <summary>The summary of games with several winners, and of all others.</summary>
    public SceneObject ChuanMa = null!,
        GuangMa = null!;
    public SceneObject MultiGroup = null!;
    public Text Profit = null!,
        Multi = null!,
        Sheets = null!,
        MaxWin = null!;

    /// <summary>The hands for which the exact-count check was paid in this round.</summary>
    internal readonly HashSet<string> chaTingKeys = [];

    readonly List<(CardTingInfo Tile, TingCardFrame Cell)> shownTiles = [];
    TingCardFrame? allTingCardFrame;

    /// <summary>The number of entries, and of winning tiles that are left.</summary>
    int cells,
        left;

    /// <summary>The multiples of all winning tiles that are left, added up; and the best one.</summary>
    decimal multi;
    int maxMulti;

    /// <summary>The hand wins with any tile.</summary>
    bool tingAllCard;

    /// <summary>Room below the totals.</summary>
    protected virtual float CheckHeight => 0;
    protected bool IsShowingTiles => tingAllCard || cells > 0;

    public override ViewConst GetViewKey() => ViewConst.CardTing;

    void OnTap() => TableNow.Overlay?.readyHandButton.HideCardTing();

    public bool Dismiss()
    {
        OnTap();
        return true;
    }

    /// <summary>The discard that the panel is showing.</summary>
    public int showCid { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        this.WhenResized(PlaceAboveHand);
        SetVisible(false);
    }

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        ShowTingInfo(Args(datas).Optional(0, 0), false);
    }

    /// <summary>Makes the table's panel forget the hands that were paid for.</summary>
    public static void Clear()
    {
        using var sampler = PerformanceUtils.StartSampler("CardTingPanel_Clear");
        App.ViewManager.GetView<CardTingPanel>(ViewConst.CardTing)?.ClearInner();
    }

    /// <summary>Forgets what was paid for.</summary>
    protected virtual void ClearInner() => chaTingKeys.Clear();

    /// <summary>Where it ends on the screen, from its middle.</summary>
    public float RightEdge => Transform.ToWorld(new(Transform.Width, 0, 0)).X;

    public void SetVisible(bool flag) => Object.SetActive(flag);

    /// <summary>Closes the panel if the screen position lies outside it.</summary>
    [CalledByPatches]
    public void CheckTouchTing(float x, float y)
    {
        if (!App.DisplayUtils.CheckTouchUIRect(x, y, bg1))
            App.ViewManager.Close(ViewConst.CardTing);
    }

    static GameType Game => (GameType)(Model?.homeInfo?.Category ?? 0);
    static bool HasWorth => Game is GameType.TypeXueLiuChengHe or GameType.TypeXueZhanDaoDi || GameUtils.IsCrazyMjType(Game);

    // ---- content ----

    /// <param name="cid">The tile to discard; 0 is the hand as it is.</param>
    /// <param name="isByTips">Changes nothing.</param>
    public virtual void ShowTingInfo(int cid, bool isByTips)
    {
        using var sampler = PerformanceUtils.StartSampler($"{GetType().Name}_ShowTingInfo");
        showCid = cid;
        allTingCardFrame?.Object.SetActive(false);
        RemoveAllListViewItem();
        cells = 0;
        left = 0;
        multi = 0;
        maxMulti = 0;
        tingAllCard = false;
        if (
            Model?.handCardTingInfo is { } ting
            && (GetTingInfo(ting, cid) || Overlay?.readyHandButton.lastTingInfo is { } last && GetTingInfo(last, cid))
        )
        {
            RefreshPanelFrame();
            ReSize();
        }
        else
            App.ViewManager.Close(ViewConst.CardTing);
    }

    void RemoveAllListViewItem()
    {
        using var sampler = PerformanceUtils.StartSampler(nameof(RemoveAllListViewItem));
        shownTiles.Clear();
        App.DisplayUtils.RemoveAllChild(parentTransForm);
    }

    bool GetTingInfo(Bean_Desk_HandCardTingInfo ting, int cid)
    {
        if (ting.TingAllInfoMap.TryGetValue(cid, out var all))
            CreateAllTingBox(all);
        else if (ting.TingListMap.TryGetValue(cid, out var waits))
            CreateTingBox(waits.BeanCardTingInfo);
        return IsShowingTiles;
    }

    void CreateAllTingBox(Bean_Card_TingAll_Info all)
    {
        tingAllCard = true;
        multi = all.MaxMulti;
        maxMulti = all.MaxMulti;
        left = all.AllCount;
        Log.Debug($"@倍数：{all.MaxMulti}");
        allTingCardFrame ??= cellTemplate.Instantiate<TingCardFrame>(rightGroup);
        allTingCardFrame.Transform.Width = LeastColumns * CellWidth; // its worth may be a range
        allTingCardFrame.initWithAllData(all);
        allTingCardFrame.Object.SetActive(true);
    }

    void CreateTingBox(IReadOnlyCollection<Bean_Card_TingInfo> waits)
    {
        if (waits.Count == 0)
            return;
        var tiles = CardTingInfo.Sort(waits, GameUtils.IsCrazyMj());
        maxMulti = waits.Max(wait => wait.Multi);
        var best = waits.Count(wait => wait.Multi == maxMulti);
        foreach (var tile in tiles)
        {
            var cell = cellTemplate.Instantiate<TingCardFrame>(parentTransForm);
            cell.InitWithData(tile, maxMulti, best, allEqual: best == waits.Count);
            shownTiles.Add((tile, cell));
            left += tile.RemainCount;
            multi += (decimal)tile.Multi * tile.RemainCount;
            Log.Debug($"@倍数：{tile.Multi} |. {tile.RemainCount}");
        }
        Log.Debug($"总张数：{left}");
        Log.Debug($"总倍数：{multi}");
        cells = tiles.Count;
    }

    /// <summary>Replaces the counts, and the totals with them. A hand that wins with any tile has the whole wall left.</summary>
    protected void UpdateCardsCount(Func<int, int> countOf)
    {
        if (tingAllCard)
        {
            left = Model?.wallInfo?.RemainCardNum ?? left;
            allTingCardFrame?.UpdateCardCount(left);
        }
        else
        {
            left = 0;
            multi = 0;
            foreach (var (tile, cell) in shownTiles)
            {
                var count = countOf(tile.Cid);
                cell.UpdateCardCount(count);
                left += count;
                multi += (decimal)tile.Multi * count;
                Log.Debug($"@倍数：{tile.Multi} | {count}");
            }
        }
        RefreshPanelFrame();
    }

    void RefreshPanelFrame()
    {
        using var sampler = PerformanceUtils.StartSampler(nameof(RefreshPanelFrame));
        var basePoint = Room?.basePoint ?? 0;
        var gain =
            Game == GameType.TypeXueZhanDaoDi ? (decimal)basePoint * maxMulti
            : HasWorth ? basePoint * multi
            : 0;
        Profit.Value = App.StringUtils.ConvertToChineseUnit(gain);
        Multi.Value = App.StringUtils.ConvertToChineseUnit(multi, 0);
        Sheets.Value = left.ToString();
        MaxWin.Value = GameUtils.IsCrazyMjType(Game) ? GameUtils.WinCap(Room?.goldRule?.maxWin ?? 0) : "";
        Log.Debug($"预计收益:{gain}|{Profit.Value}|底分：{basePoint}| 倍数：{multi}| 最大倍数：{maxMulti}");
        Log.Debug($"总倍数:{multi}{App.StringUtils.ConvertToChineseUnit(multi)}");
        CheckCardsCount();
    }

    void CheckCardsCount()
    {
        HuCount.Value = left.ToString();
        var counted = left >= 0 && !tingAllCard;
        Normal.SetActive(counted);
        HuImg.SetActive(!counted);
    }

    // ---- size ----

    void PlaceAboveHand() =>
        Transform.LocalPosition = new Vector3(
            Model?.GetPartnerInfo(GameContext.Uid)?.ShortCard > 0 ? SuitBadge : 0,
            Transform.Height / 2 + AboveHand - App.DeviceManager.GetScreenHeight() / 2,
            0
        );

    /// <summary>Three tiles a row leave the left neighbour's discards free. A fourth one is for hands that wait for more than twelve.</summary>
    void ReSize()
    {
        var inRow = cells > CardsInRow * MostRows ? CardsInRow + 1 : CardsInRow;
        var columns = tingAllCard ? LeastColumns : Math.Clamp(cells, LeastColumns, inRow);
        var rows = Math.Clamp((cells + inRow - 1) / inRow, 1, MostRows);
        var summed = HasWorth && Game != GameType.TypeXueZhanDaoDi;
        var totals =
            summed ? SumsHeight
            : HasWorth ? ProfitHeight
            : CountHeight;
        var height = MathF.Max(rows * CellHeight, totals + CheckHeight) + Margin;
        grid.Columns = Math.Clamp(cells, 1, inRow);
        Size(ScrollView, grid.Columns * CellWidth, rows * CellHeight);
        Size(leftGroup, LeftWidth, height);
        Size(rightGroup, columns * CellWidth, height);
        Size(Transform, LeftWidth + columns * CellWidth + Margin, height);
        App.DisplayUtils.SetLocalPosY(parentTransForm, 0);
        PlaceAboveHand();
        View?.PlaceDisplayCard();

        ChuanMa.SetActive(HasWorth);
        GuangMa.SetActive(!HasWorth);
        MultiGroup.SetActive(summed);
        MaxWin.Object.SetActive(MaxWin.Value != "");

        static void Size(Transform t, float width, float height) => (t.Width, t.Height) = (width, height);
    }
}
