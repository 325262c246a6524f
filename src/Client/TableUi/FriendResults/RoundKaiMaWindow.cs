using System.Collections;
using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Reveals a round's horse (or bird) tiles one by one beside their owners, then opens the round's result.</summary>
public sealed class RoundKaiMaWindow : BaseResultWindow
{
    const float GridWidth = 600,
        GridHeight = 420,
        CellWidth = 90,
        RowPitch = 183,
        ScrollingGap = 30;
    const int MostInOneRow = 5,
        MostWithoutScrolling = 10;

    /// <summary>The owners' x positions, by their number.</summary>
    static readonly float[][] iconPos =
    [
        [-257],
        [-327, -157],
        [-477, -307, -137],
    ];

    public HorseOwnerView[] owners = new HorseOwnerView[3];
    public ScrollView scrollHorse = null!;
    public Transform horseGroup = null!;
    public Template tileTemplate = null!;
    public Image title = null!;
    public SceneObject closeBtn = null!;

    Push_Desk_RoundEndInfo data = new();
    Routine? delayOpenResultView;

    /// <summary>True until the result has been asked for.</summary>
    bool needShowBtn;

    public override void InitUI()
    {
        base.InitUI();
        Listen(EventConst.ReplayFrameChange, OnReplayFrameChange);
        RiseIn();
    }

    /// <param name="datas">The round's end; then true when the result is open already.</param>
    public override void Open(object?[] datas)
    {
        base.Open(datas);
        App.WindowManager.Close(WindowConst.RoleInfoWindow);
        KeepInFront(WindowConst.DisbandVote);
        delayOpenResultView?.Stop();
        if (!Args(datas).Require(0, out Push_Desk_RoundEndInfo? end))
            return;
        data = end;
        // Seconds between two tiles, and until the result follows the last one.
        var (horseWaitGap, holdTime) = GameUtils.IsQuickMode() ? (0, 1.5f) : (0.24f, 2f);
        var category = Model?.homeInfo?.Category ?? 0;
        var birds = GameUtils.HasBirds(category);
        var round = data.BeanDeskRoundItemInfo ?? new();
        var horses = HorseDraw.Of(round, birds, GameContext.Uid);
        title.Sprite = birds ? "word-gold/抓鸟" : "word-gold/开马";
        if (horses.IsNumeric)
            HandleNumbericHorse(horses, birds, horseWaitGap);
        else
        {
            ShowOwners(horses, birds, uid => WinIcon(round, uid));
            ShowTiles(horses, 0, horseWaitGap);
        }

        needShowBtn = true;
        var isReview = Args(datas).Optional(1, false);
        closeBtn.SetActive(isReview);
        if (isReview)
            return;
        var forCoins = IsCoinMatch && (birds || category == (int)GameType.TypeHZTuiDaoHu);
        var seconds = holdTime + (horses.IsNumeric ? 0 : horseWaitGap * horses.Tiles.Count);
        delayOpenResultView = StartRoutine(OnOpenResultView(forCoins ? ResultConst.OpenResult : ResultConst.OpenRoundResult, seconds));
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        delayOpenResultView?.Stop();
        if (needShowBtn)
            ShowTableButton(data);
    }

    public override void CloseAction(Action done) => FadeAway(done);

    IEnumerator OnOpenResultView(int key, float seconds)
    {
        yield return GetWaitForSeconds(seconds);
        needShowBtn = false;
        delayOpenResultView = null;
        HandOver(key, data);
    }

    void OnReplayFrameChange(object? body) => App.WindowManager.CloseWindow(this);

    /// <summary>One tile, whose rank is the number of hits; only a self-drawn win has it.</summary>
    void HandleNumbericHorse(HorseDraw horse, bool birds, float step)
    {
        ShowOwners(horse, birds, _ => "fr_zimo");
        ShowTiles(horse, step, step);
    }

    void ShowOwners(HorseDraw horses, bool birds, Func<long, string?> winIcon)
    {
        // If there are more owners than slots, the local player must still be shown.
        var shown =
            horses.Owners.Count > owners.Length
                ? [.. horses.Owners.OrderBy(owner => owner.Uid != GameContext.Uid).Take(owners.Length)]
                : horses.Owners;
        for (var i = 0; i < owners.Length; i++)
        {
            owners[i].Object.SetActive(i < shown.Count);
            if (i >= shown.Count)
                continue;
            owners[i].Show(shown[i], birds, winIcon(shown[i].Uid));
            App.DisplayUtils.SetLocalPosX(owners[i].Transform, iconPos[shown.Count - 1][i]);
        }
    }

    /// <summary>The sprite of the way a player won; none for an owner of horses who did not win.</summary>
    static string? WinIcon(Bean_Desk_RoundItemInfo round, long uid) =>
        (round.ResultList.FirstOrDefault(result => result.Uid == uid), (EndType)round.EndType) switch
        {
            ({ WinCardInfo: null }, _) => null,
            ({ RobKongWin: true }, EndType.Ron) => "fr_qgh",
            (_, EndType.Ron) => "fr_chihu",
            (_, EndType.Tumo) => "fr_zimo",
            _ => null,
        };

    void ShowTiles(HorseDraw horses, float firstDelay, float step)
    {
        App.DisplayUtils.RemoveAllChild(horseGroup);
        var count = horses.Tiles.Count;
        if (count == 0)
            return;
        var scrolls = count > MostWithoutScrolling;
        var columns =
            scrolls ? MostInOneRow
            : count <= MostInOneRow ? count
            : (count + 1) / 2;
        var rows = (count + columns - 1) / columns;
        var pitch = CellWidth + (scrolls ? ScrollingGap : Math.Max(0, (GridWidth - CellWidth * columns) / (columns + 1)));
        scrollHorse.Vertical = scrolls;
        horseGroup.Height = scrolls ? rows * RowPitch : GridHeight;
        FitRows();
        scrollHorse.ScrollToTop();
        var flashes = horses.IsNumeric || App.LocalStorage.GetBool(LocalStorageKey.EffectEnable);
        for (var i = 0; i < count; i++)
        {
            var tile = tileTemplate.Instantiate<HorseRevealTile>(horseGroup);
            tile.Transform.AnchoredPosition = new Vector2(
                (i % columns - (columns - 1) / 2f) * pitch,
                ((rows - 1) / 2f - i / columns) * RowPitch
            );
            tile.Reveal(horses.Tiles[i], firstDelay + step * i, step, flashes);
        }
    }

    /// <summary>Shrinks many rows until all can be seen: the window closes by itself, before anybody has scrolled.</summary>
    void FitRows()
    {
        var scale = Math.Min(1, GridHeight / horseGroup.Height);
        scrollHorse.Transform.Height = GridHeight / scale;
        scrollHorse.Transform.LocalScale = new(scale, scale, 1);
    }
}
